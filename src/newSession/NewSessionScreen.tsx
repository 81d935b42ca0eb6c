import { useRef, useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStagedAttachments } from "@/common/files/useStagedAttachments";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { KeepAwake } from "@/common/views/KeepAwake";
import { SendKey } from "@/common/views/SendKey";
import { SheetPage } from "@/common/views/SheetPage";
import { useProjectCreate } from "@/data/projects/useProjectCreate";
import {
  Alert,
  Caption,
  useMeasureInWindow,
  useMetrics,
  useSheetKeyboardInset,
  useShellSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import { useServices } from "@/services/useServices";
import { ChipRow } from "./ChipRow";
import { FooterChips } from "./FooterChips";
import { MessageField } from "./MessageField";
import { sendBlockText } from "./place/blockTexts";
import { type PickerName, PlaceChips } from "./place/PlaceChips";
import { PlacePicker } from "./place/PlacePicker";
import { useFirstFiles } from "./send/useFirstDraft";
import { useSend } from "./send/useSend";
import { useSheetChoices } from "./useSheetChoices";
import { MicButton } from "./voice/MicButton";
import { RecordingBar } from "./voice/RecordingBar";
import { useSpokenMessage } from "./voice/useSpokenMessage";

/** The first message of a session, with its files, its place, its model and its permissions. */
export function NewSessionScreen({ route: { params } }: ScreenProps<"NewSession">) {
  const { color, metrics } = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  const { compose } = useShellSpec();
  const navigation = useNavigation();
  const { runtime } = useServices();
  const safeBottom = useSafeAreaInsets().bottom;
  const { ref, inset, onLayout } = useSheetKeyboardInset(safeBottom);

  const bar = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  const [picker, setPicker] = useState<PickerName>();
  const { choices, plan } = useSheetChoices(params, picker === "where");
  const { ctx, sel, blocked, making } = plan;
  const files = useFirstFiles(params?.text);
  const attachments = useStagedAttachments(files.store, () => runtime.randomId());
  const message = useSpokenMessage(params?.text, files, attachments);
  const { text, setText, voice } = message;
  const dictating = voice.dictates && voice.recording;
  const create = useProjectCreate();
  const { busy, settled, send } = useSend(choices, message);
  const hasContent = text.trim() !== "" || attachments.staged.length > 0 || voice.recording;

  const closePicker = () => setPicker(undefined);
  const togglePicker = (name: PickerName) => {
    Keyboard.dismiss();
    // A device may be awake by now. If the chosen one fell asleep, this list shows what took its place.
    if (name === "where" && picker !== name) choices.askMachines();
    setPicker(picker === name ? undefined : name);
  };
  const openAttach = () =>
    measureInWindow(bar.current, (_x, y) => attachments.openMenu(y + compose.barH));
  const makeRoom = () => {
    closePicker();
    Keyboard.dismiss();
  };
  const start = () => {
    makeRoom();
    void send();
  };
  const speak = () => {
    makeRoom();
    voice.start();
  };
  const chooseModel = () => {
    makeRoom();
    choices.chooseModel();
    navigation.navigate("ChatModel");
  };
  const choosePermission = () => {
    makeRoom();
    navigation.navigate("ChatPermission", { onDevice: sel.host !== CLOUD_HOST });
  };

  const blockText = blocked && sendBlockText(ctx, sel, blocked, t);

  return (
    <SheetPage title={t("New session")} onClose={navigation.goBack}>
      <View
        ref={ref}
        collapsable={false}
        onLayout={onLayout}
        // Once the message is on its way, no chip could change it any more.
        style={[styles.fill, { paddingBottom: safeBottom + inset }, busy && styles.untouchable]}
      >
        <MessageField
          text={text}
          placeholder={t("What should we work on?")}
          dictating={dictating}
          sending={busy}
          onChangeText={setText}
          onFocus={() => {
            closePicker();
            if (dictating) voice.stop();
          }}
          picker={(frame) =>
            picker ? (
              <PlacePicker
                name={picker}
                frame={frame}
                ctx={ctx}
                sel={sel}
                create={create}
                onHost={choices.pickHost}
                onProject={choices.pickProject}
                onNewProject={choices.pickNewProject}
                onClose={closePicker}
              />
            ) : null
          }
        />
        {blockText ? (
          <Alert says={blockText} style={[styles.blocked, { paddingHorizontal: pageX }]}>
            <Caption tone="danger">{blockText}</Caption>
          </Alert>
        ) : null}
        <ChipRow files={attachments.staged} onRemove={attachments.remove}>
          <PlaceChips
            ctx={ctx}
            sel={sel}
            making={making}
            open={picker}
            settled={settled}
            onToggle={togglePicker}
          />
        </ChipRow>
        <View
          ref={bar}
          style={[
            styles.bar,
            { height: compose.barH, gap: compose.barGap, borderColor: color.hairline },
            { paddingHorizontal: pageX, paddingBottom: compose.footBottom },
          ]}
        >
          {voice.recording ? (
            <RecordingBar voice={voice} busy={busy} />
          ) : (
            <>
              <FooterChips
                plan={plan}
                settled={settled}
                onAttach={openAttach}
                onPermission={choosePermission}
                onModel={chooseModel}
              />
              <View style={styles.fill} />
              <MicButton dictates={voice.dictates} disabled={busy} onPress={speak} />
            </>
          )}
          <SendKey
            kind="send"
            label={t("Start")}
            size={voice.recording ? metrics.hit : compose.sendSize}
            disabled={!busy && (!hasContent || making || blocked !== undefined)}
            busy={busy}
            onPress={start}
          />
        </View>
      </View>
      {busy ? <KeepAwake /> : null}
      {create.nodes}
      {attachments.menu}
    </SheetPage>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  untouchable: { pointerEvents: "none" },
  blocked: { paddingTop: 8 },
  bar: { flexDirection: "row", alignItems: "center", paddingTop: 9, borderTopWidth: 1 },
});
