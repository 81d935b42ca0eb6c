import { buildSettings } from "@/config/buildSettings";
import { platformScheduler } from "@/services/platform/scheduler";
import { deviceRecogniser } from "./deviceRecogniser";
import type { Recogniser } from "./recogniserPort";
import { scriptedRecogniser } from "./scriptedRecogniser";

function chosen(name: string | undefined): Recogniser {
  if (name === "scripted") return scriptedRecogniser(platformScheduler);
  return name === "none" ? { ...deviceRecogniser, available: () => false } : deviceRecogniser;
}

/**
 * Some browsers say that they recognise speech and then fail at every start, so a build setting
 * chooses.
 */
export const recogniser: Recogniser = chosen(buildSettings.recogniser);
