import { useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { FormLabel, FormNote } from "@/common/views/formParts";
import type { Project } from "@/core/contract/project";
import { Button, Chip, GIVES_WAY, Group, Icon, OptionRow, SplitLine, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

type ProjectFieldProps = {
  projects: readonly Project[];
  /** The user has no project yet. */
  missing: boolean;
  /** The id of the project that is chosen. */
  value: string | undefined;
  onChange: (projectId: string) => void;
  onNew: () => void;
};

/** The project that a task runs in. */
export function ProjectField({ projects, missing, value, onChange, onNew }: ProjectFieldProps) {
  const { space, color } = useTheme();
  const { t } = useT();
  const [unfolded, setUnfolded] = useState(false);
  const open = unfolded && !missing;
  const tint = open ? color.onAccent : color.textSecondary;
  const unfold = () => {
    // The list would open beneath it.
    Keyboard.dismiss();
    setUnfolded(!unfolded);
  };
  const name = projects.find(({ project_id }) => project_id === value)?.name;
  return (
    <>
      <View style={styles.line}>
        <SplitLine start={<FormLabel>{t("Project")}</FormLabel>}>
          <View style={GIVES_WAY}>
            <Chip
              label={name || t("Choose a project")}
              icon={<Icon name="folder" size={16} color={tint} />}
              trailing={<Icon name="down" size={16} color={tint} />}
              expanded={open}
              onPress={missing ? onNew : unfold}
            />
          </View>
        </SplitLine>
      </View>
      {missing ? (
        <View style={{ gap: space(2), alignItems: "flex-start" }}>
          <FormNote>{t("No projects yet. Import or create a project first.")}</FormNote>
          <Button variant="secondary" size="small" title={t("New project")} onPress={onNew} />
        </View>
      ) : null}
      {open ? (
        <View role="radiogroup" aria-label={t("Project")}>
          <Group bare>
            {projects.map((project) => (
              <OptionRow
                key={project.project_id}
                title={project.name ?? ""}
                selected={project.project_id === value}
                onPress={() => {
                  onChange(project.project_id);
                  setUnfolded(false);
                }}
              />
            ))}
          </Group>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: 12 },
});
