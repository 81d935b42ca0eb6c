import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { PageState } from "@/common/PageState";
import type { ScreenProps } from "@/common/routeNames";
import { useLoad } from "@/common/useLoad";
import { useNavigation } from "@/common/useNavigation";
import type { Session } from "@/core/contract/session";
import { Screen, Tag, type TagTone } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { titleOf } from "@/shell/sessions/sessionTexts";
import { useShellFeed } from "@/shell/useShellFeed";
import {
  describeSessionMsg,
  type StateTone,
  sessionStateTone,
} from "@/timeline/labels/sessionState";

const TAG_TONE: Record<StateTone, TagTone> = {
  neutral: "neutral",
  info: "accent",
  brand: "accent",
  warning: "warn",
  success: "ok",
  danger: "danger",
};

/** One session: its title, and how it stands. */
export function ChatScreen({ route }: ScreenProps<"Chat">) {
  const { sessionId, title } = route.params;
  const translator = useT();
  const navigation = useNavigation();
  const feed = useShellFeed();
  const { api, stores } = useServices();
  const session = useStore(stores.sessions, (state) => state.byId[sessionId]);
  const { error, reload } = useLoad(async () => {
    feed.putFetched([await api.call<Session>("session.GetSession", { session_id: sessionId })]);
  }, [api, feed, sessionId]);

  const heading = session ? titleOf(session, translator) : (title ?? "");
  useLayoutEffect(() => {
    navigation.setOptions({ title: heading });
  }, [navigation, heading]);

  if (!session) {
    return error ? (
      <PageState state="error" error={error} onRetry={reload} />
    ) : (
      <PageState state="loading" />
    );
  }
  return (
    <Screen>
      <View style={styles.state}>
        <Tag
          label={translator.zhEn(describeSessionMsg(session))}
          tone={TAG_TONE[sessionStateTone[session.state] ?? "neutral"]}
        />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({ state: { alignItems: "flex-start" } });
