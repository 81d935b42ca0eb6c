import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { WebSocketServer } from "ws";
import { isLoopback } from "./accounts/loginClients";
import { createApp } from "./http/app";
import type { LocalService } from "./localService";
import type { SiteName } from "./sites/sites";

export type Listening = {
  url: string;
  /** Breaks all connections and takes no new ones until `back`. The port stays ours meanwhile. */
  goAway(): void;
  back(): void;
  close(): Promise<void>;
};

/** Opens a service to this machine, and to no other. Port 0 takes any free one. */
export async function listen(
  service: LocalService,
  port: number,
  site: SiteName = "primary",
): Promise<Listening> {
  const server = createServer(createApp(service, site));
  const sockets = new WebSocketServer({ noServer: true });
  let away = false;
  const breakAll = () => {
    for (const socket of sockets.clients) socket.terminate();
    server.closeAllConnections();
  };

  server.on("connection", (stream) => {
    if (away) stream.destroy();
  });
  server.on("upgrade", (request, stream, head) => {
    const path = request.url?.split("?")[0];
    const isOurs = path === "/v1/ws" && isLoopback(`http://${request.headers.host}`);
    if (!isOurs || service.sites[site].down) {
      stream.destroy();
      return;
    }
    if (service.hub.blocked) {
      stream.on("end", () => stream.destroy()).resume();
      return;
    }
    sockets.handleUpgrade(request, stream, head, (socket) => {
      const ears = service.hub.open({
        send: (text) => socket.send(text),
        close: (code, reason) => socket.close(code, reason),
      });
      socket.on("message", (data) => ears.receive(data.toString()));
      socket.on("close", () => ears.closed());
      // A broken connection also closes; without a listener its error would end the process.
      socket.on("error", () => {});
    });
  });

  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(port, "127.0.0.1", resolve);
  });
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    goAway() {
      away = true;
      breakAll();
    },
    back() {
      away = false;
    },
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        breakAll();
      }),
  };
}
