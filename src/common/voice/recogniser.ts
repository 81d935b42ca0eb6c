import { deviceRecogniser } from "./deviceRecogniser";
import type { Recogniser } from "./recogniserPort";

export const recogniser: Recogniser = deviceRecogniser;
