import { useRef, useState } from "react";
import { type FlatList, StyleSheet, Text, View } from "react-native";
import { useStore } from "zustand";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageList } from "@/common/views/PageList";
import { SheetPage } from "@/common/views/SheetPage";
import { useListBottom } from "@/common/views/useListBottom";
import { StateView, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { type NavTurn, navTurns } from "../../list/navTurns";
import { useCardColor } from "../model/ms/MsCard";
import { cardLines } from "./cardLines";
import { TurnCard } from "./TurnCard";
import { TURN_ROW, TurnRow } from "./TurnRow";
import { TurnSlider } from "./TurnSlider";

const LIST_MOST = 160;

/** The turns of a conversation: finds one by slider or list, and takes the chat to it. */
export function NavMapSheet({ route }: ScreenProps<"ChatMap">) {
  const { sessionId } = route.params;
  const { space, type } = useTheme();
  const { pageX, cardRadius } = useMetrics();
  const backgroundColor = useCardColor();
  const { t, tf } = useT();
  const navigation = useNavigation();
  const close = useCloseScreen();
  const paddingBottom = useListBottom(space(3));
  const turns = useTurns(sessionId);
  const [height, setHeight] = useState(0);
  const [picked, setPicked] = useState(Math.max(0, turns.length - 1));
  const list = useRef<FlatList<NavTurn>>(null);

  const last = turns.length - 1;
  const index = Math.min(picked, last);
  const turn = turns[index];
  const place = tf("Turn {i} of {n}", { i: index + 1, n: turns.length });
  const showInList = (at: number) =>
    list.current?.scrollToIndex({ index: at, viewPosition: 0.5, animated: false });
  const slideTo = (next: number) => {
    setPicked(next);
    showInList(next);
  };

  return (
    <SheetPage title={t("Conversation map")} onClose={close}>
      {turn ? (
        <View
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
          style={[styles.page, { paddingHorizontal: pageX, paddingTop: space(1), paddingBottom }]}
        >
          <Text style={type.alertBody}>
            {t("Drag to locate")} · {place}
          </Text>
          <TurnSlider value={index} max={last} onChange={slideTo} text={place} />
          <TurnCard
            turn={turn}
            lines={cardLines(height - paddingBottom)}
            onJump={() => navigation.popTo("Chat", { sessionId, jump: turn.key }, { merge: true })}
          />
          <PageList
            ref={list}
            data={turns}
            keyExtractor={keyOf}
            getItemLayout={rowPlace}
            // A list that is too short to scroll would never draw the rows before that one.
            initialScrollIndex={turns.length * TURN_ROW > LIST_MOST ? index : undefined}
            onLayout={() => showInList(index)}
            nestedScrollEnabled
            style={[
              styles.list,
              { marginTop: space(4), borderRadius: cardRadius, backgroundColor },
            ]}
            renderItem={({ item, index: at }) => (
              <TurnRow
                number={at + 1}
                text={item.text}
                selected={at === index}
                onPick={setPicked}
              />
            )}
          />
        </View>
      ) : (
        <StateView state="empty" title={t("No turns yet")} />
      )}
    </SheetPage>
  );
}

/** A hook of its own, so that the React Compiler keeps the turns while the slider moves. */
function useTurns(sessionId: string): NavTurn[] {
  const rows = useStore(useServices().stores.rows, selectRows(sessionId));
  return navTurns(rows);
}

const keyOf = ({ key }: NavTurn) => key;

const rowPlace = (_data: unknown, index: number) => ({
  index,
  length: TURN_ROW,
  offset: index * TURN_ROW,
});

const styles = StyleSheet.create({
  page: { flexGrow: 1, flexShrink: 1, minHeight: 0 },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: LIST_MOST },
});
