import { read, run, say, search, status } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** Subagents side by side. The turn fails while one still runs, and the next run finds it settled. */
export const paperPackets: Story = [
  {
    text: "Find a printer for 2,000 seed packets. Compare three, with prices, and check whether our drawing prints well in one colour.",
    script: [
      {
        do: "delegate",
        id: "call_prices",
        task: "Ask for prices",
        agent: "researcher",
        brief: "Three printers within 100 km, 2,000 packets, recycled paper.",
        steps: [
          search("seed packet printing recycled paper", "3 offers"),
          run("python3 compare.py offers/", "Ek & Son 0.11, Linden 0.14, Quickpack 0.09"),
        ],
        summary:
          "| Printer | Each | Days |\n|---|---:|---:|\n| Ek & Son | 0.11 | 9 |\n| Linden | 0.14 | 4 |\n| Quickpack | 0.09 | 21 |",
        files: [{ path: "offers/summary.csv", added: 4, removed: 0 }],
      },
      {
        do: "delegate",
        id: "call_drawing",
        task: "Try the drawing in one colour",
        agent: "general",
        brief: "Render the packet in dark green only.",
        background: true,
        steps: [read("packet.svg", "<svg …>")],
        summary: "",
      },
      say("Prices are in; the drawing is still being tried."),
      { do: "end", status: "run_failed" },
    ],
  },
  {
    later: 11,
    text: "What happened? Please finish it.",
    script: [
      run("inkscape packet.svg --export-type=png", "packet.png"),
      status("subagents_settled", { subagent_ids: ["call_drawing"] }),
      say(
        "The run broke off while the drawing was being rendered; I did that part again.\n\nThe drawing works in one colour if the pea pod gets an outline. I’d take **Ek & Son**: two cents more than the cheapest, and the packets arrive before the peas do.",
      ),
    ],
  },
];
