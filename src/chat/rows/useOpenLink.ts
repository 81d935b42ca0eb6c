import { useNavigation } from "@/common/navigation/useNavigation";
import { useServices } from "@/services/useServices";

const FILE = "file:";
const PREVIEW = "preview:";

/** Opens a link of an agent's text: a file of the session, a page that it serves, or a site. */
export function useOpenLink(sessionId: string): (url: string) => void {
  const { platform } = useServices();
  const navigation = useNavigation();
  return (url) => {
    if (url.startsWith(FILE)) {
      navigation.navigate("ChatPanel", { sessionId, tab: "files", focus: url.slice(FILE.length) });
    } else if (url.startsWith(PREVIEW)) {
      navigation.navigate("Preview", { sessionId, url: url.slice(PREVIEW.length) });
    } else platform.openExternal(url);
  };
}
