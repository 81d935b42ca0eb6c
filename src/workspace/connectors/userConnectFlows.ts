import { showToast } from "@/design";
import { t, tf } from "@/i18n/t";
import { signedInService } from "@/services/services";
import { ConnectFlows } from "./connectFlows";
import { connectFailKey } from "./connectorTexts";

/** The signed-in user's attempts; the next user sees none of them. */
export const connectFlows = signedInService({
  create: ({ api, platform }) =>
    new ConnectFlows({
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
      explain(provider, reason) {
        // Gmail has a page of its own that says it; the others' rows have no room.
        if (provider !== "gmail") showToast(t(connectFailKey(reason, provider)));
      },
    }),
  clear: (flows) => flows.dispose(),
});
