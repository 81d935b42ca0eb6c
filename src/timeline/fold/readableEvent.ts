import type { SessionEvent } from "@/core/contract/session";
import { shapeReader } from "@/core/shape";
import { ENVELOPE_SHAPE, PAYLOAD_SHAPES } from "./eventShapes";

const readEnvelope = shapeReader(ENVELOPE_SHAPE);
const readOtherPayload = shapeReader({});
const payloadReaders = new Map(
  Object.entries(PAYLOAD_SHAPES).map(([type, shape]) => [type, shapeReader(shape)]),
);

/**
 * The event without its nulls and without fields that hold the wrong kind of thing; the same event
 * when all is well. Rows hand parts of payloads on to the views, which so get what their types say.
 */
export function readableEvent(event: SessionEvent): SessionEvent {
  const envelope = readEnvelope(event) as SessionEvent;
  const read = payloadReaders.get(envelope.type) ?? readOtherPayload;
  // A payload that is no record is left absent. An empty one in its place would make a blank row.
  const payload = read(envelope.payload) as SessionEvent["payload"];
  return payload === envelope.payload ? envelope : { ...envelope, payload };
}
