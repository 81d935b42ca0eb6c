import { fmtTokens } from "@/common/format/quantities";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Session } from "@/core/contract/session";
import { projectIdOf } from "@/data/projects/projectFacts";
import { useProject } from "@/data/projects/useProject";
import { MenuItem, MenuSection, MenuTiles, PopoverMenu, useTwoTaps } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useOrigin } from "../session/useOrigin";
import { useMenuActions } from "./useMenuActions";
import type { Where } from "./where";

export type SessionMenuProps = {
  session: Session;
  where: Where;
  canShare: boolean;
  visible: boolean;
  /** Counts the times that it was opened. */
  opening: number;
  top: number;
  onClose(): void;
};

/** The menu that drops from the session's title, with facts about the session and actions on it. */
export function SessionMenu({ session, where, canShare, opening, ...popover }: SessionMenuProps) {
  const { t, tf } = useT();
  const navigation = useNavigation();
  const origin = useOrigin(session);
  const { actions, dialog } = useMenuActions(session, canShare);
  const { session_id: sessionId, context_tokens: tokens } = session;
  const projectId = projectIdOf(session);
  const project = useProject(projectId);
  useReloadOnChange(project, opening);

  const closing = (action: () => void) => () => {
    // It can still be pressed while it fades.
    if (!popover.visible) return;
    popover.onClose();
    action();
  };
  const { armed, onPress: onDelete } = useTwoTaps(closing(actions.remove), opening);
  const openOrigin =
    origin && !origin.gone
      ? closing(() => navigation.push("Chat", { sessionId: origin.id, title: origin.title }))
      : undefined;

  return (
    <>
      <PopoverMenu {...popover} label={t("Session")}>
        <MenuTiles
          items={[
            {
              icon: "pin",
              label: session.pinned ? t("Unpin") : t("Pin"),
              onPress: closing(actions.togglePin),
            },
            { icon: "archive", label: t("Archive"), onPress: closing(actions.archive) },
            { icon: "share", label: t("Share"), onPress: closing(actions.share) },
          ]}
        />
        {origin ? (
          <MenuSection>
            <MenuItem
              icon={origin.fork ? "branch" : "subagent"}
              title={origin.fork ? t("Branched from") : t("Started from")}
              sub={origin.gone ? t("The original session was deleted") : (origin.title ?? "…")}
              onPress={openOrigin}
            />
          </MenuSection>
        ) : null}
        <MenuSection>
          {projectId ? (
            <MenuItem
              icon="folder"
              title={t("Project")}
              sub={project.data?.name ?? "…"}
              onPress={closing(() => navigation.navigate("Project", { projectId }))}
            />
          ) : (
            <MenuItem
              icon="folder"
              title={t("Move to project")}
              onPress={closing(() => navigation.navigate("MoveProject", { sessionId }))}
            />
          )}
          <MenuItem icon={where.icon} title={t("Run location")} sub={where.label} />
          <MenuItem
            icon="pulse"
            title={t("Usage")}
            sub={
              tokens
                ? tf(counted(tokens, textKey("{n} token"), textKey("{n} tokens")), {
                    n: fmtTokens(tokens),
                  })
                : undefined
            }
            onPress={closing(() => navigation.navigate("UsageAnalytics"))}
          />
        </MenuSection>
        <MenuSection>
          <MenuItem icon="pencil" title={t("Rename")} onPress={closing(actions.rename)} />
        </MenuSection>
        <MenuSection>
          <MenuItem
            icon="trash"
            tone="danger"
            armed={armed}
            title={armed ? t("Delete this session?") : t("Delete…")}
            sub={armed ? t("Tap again to delete. This can’t be undone.") : undefined}
            onPress={onDelete}
          />
        </MenuSection>
      </PopoverMenu>
      {dialog}
    </>
  );
}
