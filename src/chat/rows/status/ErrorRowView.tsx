import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, pick, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { NoticeAction } from "../../parts/NoticeAction";
import { NoticeCard } from "../../parts/NoticeCard";
import { useChatActions } from "../chatActions";
import type { ErrorRowViewProps } from "../rowProps";
import { rowText } from "./rowText";

/** What went wrong in a turn, and what can be done about it. */
export const ErrorRowView = memo(function ErrorRowView({ row, canRetry }: ErrorRowViewProps) {
  const { color } = useTheme();
  const translator = useT();
  const { retry, onLink } = useChatActions();
  const { icon } = pick(useSpec("chat-notice"), "error").parts;
  const { action, code } = row;
  const retries = canRetry && row.retryable;
  return (
    <View style={styles.row}>
      <NoticeCard
        tone="danger"
        icon={<Icon name="warn" size={icon?.icon?.size} color={color.dangerText} />}
        title={rowText(row, translator)}
        body={code}
        actions={
          retries || action ? (
            <>
              {retries ? (
                <NoticeAction danger label={translator.t("Retry")} onPress={retry} />
              ) : null}
              {action ? (
                <NoticeAction
                  danger
                  label={translator.zhEn(action.labelMsg)}
                  onPress={() => onLink(action.url)}
                />
              ) : null}
            </>
          ) : undefined
        }
      />
    </View>
  );
});

const styles = StyleSheet.create({ row: { marginVertical: 6 } });
