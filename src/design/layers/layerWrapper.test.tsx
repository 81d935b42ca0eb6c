import { render } from "@testing/render";
import { act, useContext } from "react";
import { Text } from "react-native";
import { expect, test } from "vitest";
import { createLayerWrapper } from "./createLayerWrapper";
import { LayerOverlays } from "./LayerOverlays";
import { LayerKeyContext, layerRegistry } from "./layerRegistry";
import { useToastHost } from "./useToastHost";

const Banner = ({ layer }: { layer: string }) => <Text>{`banner:${layer} `}</Text>;

function ToastHost({ fallback = false }: { fallback?: boolean }) {
  const key = useContext(LayerKeyContext);
  return useToastHost(fallback) ? <Text>{`toast:${key}:${fallback} `}</Text> : null;
}

const withLayerOverlays = createLayerWrapper(ToastHost);
const Screen = (_: { route: { key: string }; own?: boolean }) => (_.own ? <ToastHost /> : null);

test("banner and toast move into the sheet on top and back", async () => {
  const Wrapped = withLayerOverlays(Screen);
  expect(withLayerOverlays(Screen)).toBe(Wrapped);

  const removeBanner = layerRegistry.registerLayerOverlay("banner", Banner);
  const app = (own: boolean) => (
    <>
      <Wrapped route={{ key: "home" }} />
      <Wrapped route={{ key: "sheet" }} own={own} />
      <LayerOverlays layerKey={null} />
      <ToastHost />
    </>
  );
  const { host, draw } = await render(app(false));
  const go = (...keys: string[]) =>
    act(async () => layerRegistry.setLayerState({ routes: keys.map((key) => ({ key })) }));

  await go("home");
  expect(host.textContent).toBe("banner:root toast:null:false ");
  layerRegistry.notePresentation("sheet", "formSheet");
  await go("home", "sheet");
  expect(host.textContent).toBe("banner:screen toast:sheet:true ");
  await draw(app(true));
  expect(host.textContent).toBe("toast:sheet:false banner:screen ");
  await go("home");
  expect(host.textContent).toBe("banner:root toast:null:false ");
  await act(async () => removeBanner());
});
