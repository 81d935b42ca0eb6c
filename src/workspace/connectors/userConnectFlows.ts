import { showToast } from "@/design";
import { tf } from "@/i18n/t";
import { noteErrand } from "@/services/remembered/browserErrand";
import { signedInService } from "@/services/services";
import { ConnectFlows } from "./connectFlows";

/** The signed-in user's attempts; the next user sees none of them. */
export const connectFlows = signedInService({
  create({ api, platform }) {
    const flows = new ConnectFlows({
      api,
      port: platform.connectorOAuth,
      openExternal: platform.openExternal,
      announce(name, account) {
        showToast(
          account
            ? tf("Connected {name} · {account}", { name, account })
            : tf("Connected {name}", { name }),
        );
      },
    });
    noteErrand("connect", platform.storage, flows.store, ({ flows }) =>
      Object.values(flows).some(({ step }) => step === "wait"),
    );
    return flows;
  },
  clear: (flows) => flows.dispose(),
});
