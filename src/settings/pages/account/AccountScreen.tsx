/*
 * Shows the signed-in user's account, saves a changed name and starts the deletion of the account.
 * The user's record is loaded at the top and passed down, and a save puts the service's answer
 * back into that same load, so the page shows the new name without waiting for another read. What
 * is being typed is held as a draft that the field, the avatar's initials and the header's button
 * share. The plan and the deletion get what they need by themselves; the deletion runs in a
 * service of the signed-in user, so leaving the page doesn't stop it.
 */
import { useState } from "react";
import { useStore } from "zustand";
import { avatarInitials } from "@/common/format/avatarInitials";
import { longDate } from "@/common/format/times";
import { useAction } from "@/common/load/useAction";
import { useCall } from "@/common/load/useCall";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { User } from "@/core/contract/account";
import { useMe } from "@/data/account/useAccount";
import { confirmAlert, FieldRow, Group, Icon, Row, Screen, showToast } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useSignedInWithApple } from "@/services/signin/clerk/useSignedInWithApple";
import { useServices, useSignedInService } from "@/services/useServices";
import { InitialsAvatar } from "../../kit/heroMedia";
import { PageHero } from "../../kit/PageHero";
import { DangerAction } from "../../kit/pageFoot";
import { RowValue } from "../../kit/rowValues";
import { ToastPage } from "../../kit/ToastPage";
import { UnloadedPage } from "../../kit/UnloadedPage";
import { useHeaderCheck } from "../../kit/useHeaderCheck";
import { usePlus } from "../../kit/usePlus";
import { accountPlusRow, planPage } from "../../plan/plusGate";
import { periodEndKind } from "../../plan/plusView";
import { accountDeletion } from "./accountDeletion";
import { nameError, plusRowValue, providerLogin } from "./accountTexts";

/**
 * Keyed by what providerLogin can return, so a provider added there needs an entry here too. The
 * notes are only marked as text keys, because no language is known when the module loads; they go
 * through t where they are shown.
 */
const LOGINS = {
  google: {
    name: "Google",
    icon: "google-g",
    note: textKey("You sign in with Google. Your password is managed there."),
  },
  github: {
    name: "GitHub",
    icon: "github",
    note: textKey("You sign in with GitHub. Your password is managed there."),
  },
} as const;

/** Who is signed in: the name, which can be changed here, the way to sign in, the plan, and the end of it all. */
export function AccountScreen() {
  const me = useMe();
  useReloadOnFocus(me.reload);
  useModalHeader();
  // The account is mounted only once there is data, so everything below can count on a user from
  // its first render.
  if (!me.data) return <UnloadedPage load={me} />;
  return (
    <ToastPage>
      <Screen grouped>
        <Account user={me.data} onRenamed={me.setData} reload={me.reload} />
      </Screen>
    </ToastPage>
  );
}

type AccountProps = { user: User; onRenamed: (user: User) => void; reload: () => Promise<void> };

function Account({ user, onRenamed, reload }: AccountProps) {
  const { t } = useT();
  const { name, setName } = useNameDraft({ user, onRenamed, reload });
  const workspace = useCall("workspace.Get", {});
  const provider = providerLogin(user);
  // Without an outside provider, as for somebody who signs in by email only, this is undefined,
  // and both the row and the note under the group are left out.
  const login = provider && LOGINS[provider];
  const value = (text: string) => (
    <RowValue variant="account" wraps>
      {text}
    </RowValue>
  );
  // The fallbacks use || so that an empty text counts as missing: an empty email becomes a dash.
  // The workspace's name stays blank while it loads, and only a load that is over without a name,
  // a failed one included, reads as Personal.
  return (
    <>
      <PageHero
        variant="account"
        media={<InitialsAvatar text={avatarInitials(name, user.email)} />}
      />
      <Group>
        <FieldRow
          label={t("Full name")}
          placeholder={t("Required")}
          value={name}
          onChangeText={setName}
        />
      </Group>
      <Group footer={login ? t(login.note) : undefined}>
        <Row title={t("Email")} trailing={value(user.email || "—")} />
        {login ? (
          <Row
            title={t("Signed in with")}
            trailing={
              <RowValue
                variant="account"
                tone="secondary"
                logo={<Icon name={login.icon} size={18} />}
              >
                {login.name}
              </RowValue>
            }
          />
        ) : null}
        <Row
          title={t("Workspace")}
          trailing={value(workspace.data?.name || (workspace.loading ? "" : t("Personal")))}
        />
      </Group>
      <PlanGroup />
      <DeleteAction />
    </>
  );
}

/** The name as it is being typed, with the header's button that saves it. */
function useNameDraft({ user, onRenamed, reload }: AccountProps) {
  const { t } = useT();
  const { api } = useServices();
  // Undefined means that nothing has been typed, which differs from an empty text: a field the
  // user has cleared must stay empty and not jump back to the stored name.
  const [draft, setDraft] = useState<string>();
  const stored = user.display_name ?? "";
  const name = draft ?? stored;
  const save = useAction(
    async () => {
      // An empty name gets this far, because the button only asks for a difference: with "Mara"
      // stored, a draft of two spaces trims to "", which differs. Returning here keeps the call
      // from being made, and the draft stays to be corrected.
      const error = nameError(name);
      if (error) return showToast(t(error));
      // The record is replaced before the draft is dropped, so the field falls back to the new
      // name and not to the old one.
      onRenamed(await api.call("account.UpdateProfile", { display_name: name.trim() }));
      // Whoever typed on meanwhile keeps that.
      setDraft((now) => (now === draft ? undefined : now));
      showToast(t("Profile saved"));
    },
    { failed: t("Couldn’t save. Try again."), after: reload },
  );
  // The trimmed draft is compared, as that is what would be sent: with "Mara" stored, "Mara "
  // leaves the button off and "Mara B" turns it on.
  const canSave = !save.underWay && draft !== undefined && draft.trim() !== stored;
  useHeaderCheck({ label: t("Save"), enabled: canSave, onPress: save.run, idleOpacity: 0.45 });
  return { name, setName: setDraft };
}

function PlanGroup() {
  const translator = useT();
  const { t } = translator;
  const { view } = usePlus();
  const navigation = useNavigation();
  // Until the plan has a view the whole group is missing, so no row appears with an empty value.
  if (!view || !accountPlusRow(view.state)) return null;
  const value = (text: string) => <RowValue variant="account">{text}</RowValue>;
  const standing = t(plusRowValue(view.state));
  // A failed plan has its standing under the title in the warning tone; in other states it stands
  // at the end of the row. It is never shown in both places.
  const hasFailed = view.state === "failed";
  return (
    <Group label={t("Subscription")}>
      <Row
        title="Plus"
        sub={hasFailed ? standing : undefined}
        subTone="warning"
        trailing={hasFailed ? undefined : value(standing)}
        chevron
        onPress={() => navigation.navigate(planPage(view.state))}
      />
      {view.renewsAt ? (
        <Row
          title={periodEndKind(view) === "ends" ? t("Expires") : t("Renews")}
          trailing={value(longDate(view.renewsAt, translator))}
        />
      ) : null}
    </Group>
  );
}

function DeleteAction() {
  const { t } = useT();
  const deletion = useSignedInService(accountDeletion);
  // Kept in the service's store and not in this component, so somebody who leaves the page and
  // returns finds the button still disabled.
  const running = useStore(deletion.store, (state) => state.running);
  const { loaded, apple } = useSignedInWithApple();

  async function deleteAccount() {
    const confirmed = await confirmAlert({
      title: t("Delete account?"),
      message: [
        t(
          "Your account and all its data — sessions, projects, keys and the cloud computer — are deleted and can’t be recovered.",
        ),
        t(
          "Any active plan ends right away and isn’t refunded. Subscriptions on this platform are cancelled automatically.",
        ),
      ].join("\n"),
      confirm: t("Delete"),
      destructive: true,
    });
    // The run ends in a sign-out or a toast of its own, so there is no result to handle here. The
    // button waits for "loaded", so that by now it is known whether Apple was used.
    if (confirmed) await deletion.run({ withApple: apple });
  }

  return (
    <DangerAction
      title={running ? t("Deleting account…") : t("Delete account")}
      disabled={running || !loaded}
      onPress={deleteAccount}
    />
  );
}
