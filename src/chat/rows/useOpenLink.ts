import { useNavigation } from "@/common/navigation/useNavigation";
import { useServices } from "@/services/useServices";
import { leadsToComputer } from "../session/leadsToComputer";

const FILE = "file:";
const PREVIEW = "preview:";

/** An agent writes a blank, which would end the link, as "%20", and may do so with other letters. */
function pathOf(address: string): string {
  try {
    return decodeURIComponent(address);
  } catch {
    return address;
  }
}

/** Opens a link of an agent's text: a file of the session, a page that it serves, or a site. */
export function useOpenLink(sessionId: string): (url: string) => void {
  const { platform } = useServices();
  const navigation = useNavigation();
  return (url) => {
    if (url.startsWith(FILE)) {
      const focus = pathOf(url.slice(FILE.length));
      navigation.navigate("ChatPanel", { sessionId, tab: "files", focus });
    } else if (url.startsWith(PREVIEW)) {
      navigation.navigate("Preview", { sessionId, url: url.slice(PREVIEW.length) });
    } else if (leadsToComputer(url)) {
      navigation.navigate("Preview", { sessionId, url });
    } else platform.openExternal(url);
  };
}
