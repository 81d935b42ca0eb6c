import { type Ref, useEffect, useEffectEvent, useRef, useState } from "react";
import {
  type FlatList,
  type FlatListProps,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  useWindowDimensions,
  View,
} from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { LongList } from "@/common/views/LongList";
import { announce } from "@/design";
import { useT } from "@/i18n/useT";
import { LightboxBars } from "./LightboxBars";
import type { LightboxImage } from "./lightboxImage";
import { LIGHTBOX } from "./lightboxLook";
import { ZoomPage } from "./ZoomPage";
import { counter } from "./zoom";

export type LightboxBodyProps = {
  images: readonly LightboxImage[];
  start: number;
  onClose(): void;
  onOpenExternal?: (uri: string) => void;
};

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** The pictures side by side, one a page, and the bars over them. */
export function LightboxBody({ images, start, onClose, onOpenExternal }: LightboxBodyProps) {
  const { t } = useT();
  const { width, height } = useWindowDimensions();
  const safe = useSafeAreaInsets();
  const pager = useRef<FlatList<LightboxImage>>(null);
  const [index, setIndex] = useState(start);
  const [zoomed, setZoomed] = useState(false);
  const [barsShown, setBarsShown] = useState(true);
  const [uris, setUris] = useState<ReadonlyMap<string, string>>(new Map());

  const box = { w: width, h: height };
  const fitBox = {
    w: Math.max(1, width - 2 * LIGHTBOX.inset),
    h: Math.max(1, height - safe.top - safe.bottom - LIGHTBOX.bars),
  };
  const onUri = (key: string, uri: string) =>
    setUris((known) => (known.get(key) === uri ? known : new Map(known).set(key, uri)));
  const onTap = (onImage: boolean) => (onImage ? setBarsShown((shown) => !shown) : onClose());

  /** The page that a button is scrolling to. Pages passed on the way don't count as reached. */
  const headedFor = useRef<number>(undefined);
  const turnTo = (to: number) => {
    headedFor.current = to;
    setIndex(to);
    pager.current?.scrollToIndex({ index: to, animated: true });
  };
  const onRest = ({ nativeEvent }: ScrollEvent) => {
    const page = Math.round(nativeEvent.contentOffset.x / Math.max(1, width));
    if (!images[page] || page !== (headedFor.current ?? page)) return;
    headedFor.current = undefined;
    setIndex(page);
  };
  /**
   * A browser has no event for the end of a swipe, so a page that is exactly in place counts as
   * reached.
   */
  const onScroll = (event: ScrollEvent) => {
    const beyond = event.nativeEvent.contentOffset.x % width;
    if (Math.min(beyond, width - beyond) < 1) onRest(event);
  };

  const current = images[index];
  const uri = current && (uris.get(current.key) ?? current.uri);
  const name = current?.label || t("Image");
  const heard = useRef(start);
  const tell = useEffectEvent(() => announce(`${name}, ${counter(index, images.length)}`));
  useEffect(() => {
    if (heard.current !== index) tell();
    heard.current = index;
  }, [index]);
  return (
    <View role="dialog" aria-label={name} style={styles.body}>
      <Pager
        // Remounts when the phone is rotated, or the pager would be left between two pages.
        key={width}
        ref={pager}
        data={images}
        start={index}
        width={width}
        scrollEnabled={!zoomed && images.length > 1}
        onTouchStart={() => {
          headedFor.current = undefined;
        }}
        onScroll={onScroll}
        onMomentumScrollEnd={onRest}
        renderItem={({ item, index: at }) => (
          <ZoomPage
            img={item}
            box={box}
            fitBox={fitBox}
            active={at === index}
            onZoom={setZoomed}
            onTap={onTap}
            onUri={onUri}
          />
        )}
      />
      {barsShown ? (
        <LightboxBars
          index={index}
          count={images.length}
          label={current?.label}
          onClose={onClose}
          onTurn={turnTo}
          onOpenExternal={uri && onOpenExternal ? () => onOpenExternal(uri) : undefined}
        />
      ) : null}
    </View>
  );
}

type PagerProps = FlatListProps<LightboxImage> & {
  ref: Ref<FlatList<LightboxImage>>;
  /** The first page to show. Read only at mount. */
  start: number;
  width: number;
};

/** Renders only the visible page and its neighbours, so only their addresses are fetched. */
function Pager({ start, width, ...props }: PagerProps) {
  const [first] = useState(start);
  return (
    <LongList
      {...props}
      horizontal
      pagingEnabled
      // Without this a browser blurs the pager when scrolling is switched off, which ends the
      // pinch.
      tabIndex={0}
      showsHorizontalScrollIndicator={false}
      keyExtractor={({ key }) => key}
      getItemLayout={(_data, index) => ({ index, length: width, offset: index * width })}
      initialScrollIndex={first}
      initialNumToRender={1}
      windowSize={3}
      scrollEventThrottle={16}
    />
  );
}

const styles = StyleSheet.create({ body: { flex: 1 } });
