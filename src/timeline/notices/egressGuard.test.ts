import { expect, test } from "vitest";
import { type EgressGuardRecord, egressGuardMsg, egressMachineBlockMsg } from "./egressGuard";

const AT = "2026-03-07T06:30:00Z";
const target = { addr: "10.0.0.8", port: 80, label: "private", count: 2 };

test.each<[string, EgressGuardRecord, string, string]>([
  [
    "two targets, one by IPv6",
    {
      kind: "blocked",
      targets: [target, { addr: "fe80::1", port: 443, label: "new", count: 1 }],
      more: 0,
    },
    "已拦截访问内网 / 元数据地址：10.0.0.8:80（内网）×2、[fe80::1]:443（受限地址）×1",
    "Blocked access to private or metadata addresses: 10.0.0.8:80 (private network) ×2, [fe80::1]:443 (restricted address) ×1",
  ],
  [
    "a running notice of one day",
    {
      scope: "machine",
      notice_id: "n",
      more: 3,
      targets: [{ ...target, first_at: "2026-03-07T01:00:00Z", last_at: "2026-03-07T06:05:00Z" }],
    },
    "这台云主机上已拦截访问内网 / 元数据地址：10.0.0.8:80（内网）×2，另有 3 次。已拦截 5 次，最近 07:05",
    "Blocked access to private or metadata addresses on this cloud server: 10.0.0.8:80 (private network) ×2, plus 3 more. Blocked 5 times, last at 07:05",
  ],
  [
    "a notice that began the day before, by the device's zone",
    {
      notice_id: "n",
      targets: [
        {
          ...target,
          count: 1,
          first_at: "2026-03-06T22:59:00Z",
          model_base_url: "http://10.0.0.8",
        },
      ],
    },
    "已拦截访问内网 / 元数据地址：10.0.0.8:80（内网）×1。已拦截 1 次，最近 03-07 07:30。自定义模型地址指向内网，云主机上不能访问内网地址",
    "Blocked access to private or metadata addresses: 10.0.0.8:80 (private network) ×1. Blocked 1 time, last at Mar 7, 07:30. Your custom model URL points to a private network, which a cloud server can’t reach",
  ],
  [
    "restrictions that didn't take effect",
    { kind: "not_applied", reason: "no kernel support" },
    "这台云主机的网络限制没有生效（no kernel support），本轮照常进行",
    "Network restrictions on this cloud server didn’t take effect (no kernel support). This turn continues as usual",
  ],
])("words %s", (_name, record, zh, en) => {
  expect(egressGuardMsg(record, AT)).toEqual({ zh, en });
});

test("a block of the whole computer names the processes", () => {
  const block = { origin: "background", addr: "10.0.0.8", port: 80, count: 2, last_at: AT };
  const now = Date.parse("2026-03-08T06:30:00Z");
  expect(
    egressMachineBlockMsg(
      { ...block, processes: [{ comm: "curl" }, {}, { comm: "node", unit: "app" }] },
      now,
    ),
  ).toEqual({
    zh: "后台进程 curl、app（node）访问 10.0.0.8:80 被拦截 ×2，最近 3月7日 07:30",
    en: "Background processes curl, app (node) was blocked from reaching 10.0.0.8:80 ×2, last at Mar 7, 07:30",
  });
  expect(
    egressMachineBlockMsg({ ...block, processes: [{ comm: "curl" }], last_at: undefined }).zh,
  ).toBe("后台进程 curl 访问 10.0.0.8:80 被拦截 ×2");
});
