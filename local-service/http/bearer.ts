/*
 * Takes the token after "Bearer " from the Authorization header, or gives undefined.
 */
import type { Request } from "express";

export function bearerOf(request: Request): string | undefined {
  return /^Bearer (.+)$/.exec(request.get("Authorization") ?? "")?.[1];
}
