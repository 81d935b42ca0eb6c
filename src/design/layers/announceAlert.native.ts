import { announce } from "./announce";

export const announceAlert = announce;
