import { fieldsOf, textOf } from "@/core/contract/outsideData";
import { GatewayError, UNAVAILABLE, UnavailableError } from "./gatewayErrors";
import { errorCode, type GatewayHttp, type GatewayReply } from "./gatewayHttp";

/** Gives a token of the current Clerk session; with `force` never one that the kit kept. */
export type ClerkTokenSource = (force: boolean) => Promise<string | null | undefined>;

const TIMEOUT_MS = 20_000;

const clerkOk = ({ status, body }: GatewayReply) =>
  status >= 200 && status <= 299 && fieldsOf(body).success === true;

const refusal = ({ status, body }: GatewayReply) => new GatewayError(status, errorCode(body));

/** Trades a Clerk session for an authorization code of the gateway. */
export async function authorizeWithClerk(
  http: GatewayHttp,
  clerkToken: ClerkTokenSource,
  request: Record<string, string>,
  log: (line: string) => void,
): Promise<string> {
  let bearer = "";
  async function authorize(force: boolean): Promise<GatewayReply> {
    const token = await clerkToken(force);
    if (!token) {
      log("Clerk 会话没有令牌");
      throw new UnavailableError(UNAVAILABLE.clerkToken);
    }
    bearer = token;
    const options = { body: request, bearer, timeoutMs: TIMEOUT_MS };
    return http.request("call/usr/desktop/authorize", options);
  }

  let reply = await authorize(false);
  if (reply.status === 401) reply = await authorize(true);
  // The gateway doesn't know this Clerk user yet.
  if (errorCode(reply.body) === "bootstrap_required") {
    const setUp = await http.request("call/usr/clerk/bootstrap", { bearer, timeoutMs: TIMEOUT_MS });
    if (!clerkOk(setUp)) throw refusal(setUp);
    reply = await authorize(false);
  }
  log(`desktop/authorize ${reply.status} code=${errorCode(reply.body) ?? "-"}`);
  if (!clerkOk(reply)) throw refusal(reply);
  const code = textOf(fieldsOf(fieldsOf(reply.body).data).code);
  if (!code) throw new UnavailableError(UNAVAILABLE.noCode);
  return code;
}
