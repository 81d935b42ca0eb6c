/*
 * Connects imports to the outside: operations for the signed-in user, plain routes for the upload
 * and the sample packages, and switches that change how imports go. Creating an import hands out
 * an address with a key in it, the upload goes there without the service's token, and a commit
 * sets the processing going. The client then asks for the record until it shows an end.
 */
import { Router } from "express";
import { languageOf } from "../http/page";
import { answerProvoked, receiveBytes } from "../http/receiveBytes";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { invalid, oneOf, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { Imports } from "./imports";
import { packagesPage, samplePackage } from "./packagesPage";

const operations = defineOperations({
  "session.ListImportOrigins": ({ imports }, { user_id }) => ({
    origins: [
      { source: "claude_code", label: "Radiza Duze" },
      { source: "codex", label: "Codex" },
      { source: "corvane", label: "Corvane" },
    ],
    daily_limit: imports.dailyLimit,
    remaining_today: imports.remaining(user_id),
  }),

  "session.CreateSessionImport": ({ imports }, account, params, { origin }) => {
    oneOf(params, "format", ["cshare"]);
    const sha256 = requiredText(params, "sha256");
    // Lower case is required because the commit compares this text with a digest in lower-case
    // hex; capitals would not match even for the right bytes.
    if (!/^[0-9a-f]{64}$/.test(sha256)) throw invalid(params, "sha256");
    const bytes = wholeNumber(params, "byte_size", 0, 1);
    const { record, writeKey } = imports.begin(account, { bytes, sha256 });
    const { import_id } = record;
    // Built on the origin that the request came in under, so the address works for a caller by
    // whatever host name it reached the service.
    return {
      import_id,
      upload_url: `${origin}/storage/imports/${import_id}/package?key=${writeKey}`,
    };
  },

  "session.CommitSessionImport": ({ imports }, { user_id }, params) => {
    const found = imports.get(user_id, requiredText(params, "import_id"));
    imports.commit(found);
    // By now the record says "processing"; the outcome is found by asking for the import again.
    return found.record;
  },

  "session.GetSessionImport": ({ imports }, { user_id }, params) =>
    imports.get(user_id, requiredText(params, "import_id")).record,
});

/** Where packages arrive, with a key in the address as their permit, and where some are to be had. */
function packageRoutes(service: LocalService): Router {
  const router = Router();
  router.put("/storage/imports/:id/package", async (request, response) => {
    // The key is checked before any of the body is read.
    const found = service.imports.unlock(request.params.id, request.query.key);
    const bytes = await receiveBytes(service, request, "storage.Put");
    // The caller broke off, so there is nobody to answer, and bytes from an earlier upload stay as
    // they were.
    if (!bytes) return;
    // Stored unchecked: size and digest are compared at the commit, so a wrong upload is answered
    // with 200 here and refused there.
    found.bytes = bytes;
    response.status(200).end();
  });

  router.get("/local/packages", (request, response) => {
    response.send(packagesPage(languageOf(request)));
  });

  router.get("/local/packages/:name", ({ params }, response) => {
    const content = samplePackage(params.name);
    if (content === undefined) throw new ServiceError("NOT_FOUND");
    // The type is set after attachment(), which would otherwise leave the one it derives from the
    // file name.
    response.attachment(params.name).type("application/zip").send(Buffer.from(content));
  });

  // Has to come after the routes, since Express passes an error to the handlers registered behind
  // the route that raised it.
  router.use(answerProvoked);
  return router;
}

export const importsSubject: Subject<{ imports: Imports }> = {
  create: ({ clock, random, sessions, pace }) => ({
    imports: new Imports(clock, random, sessions, pace),
  }),
  operations,
  routes: packageRoutes,
  troubles: {
    // Holds for the next commit that passes its checks, whichever user makes it; the limit below
    // stays until it is set again.
    nextImport({ imports }, end: NonNullable<Imports["nextEnd"]>) {
      imports.nextEnd = end;
    },
    importsPerDay({ imports }, limit: number) {
      imports.dailyLimit = limit;
    },
  },
};
