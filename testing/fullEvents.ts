const TIME = "2026-03-02T09:00:30.000Z";

const modelRef = (model: string) => ({ model, src: "user_api_key", gid: "g2" });

const schedule = {
  task_id: "task1",
  project_id: "p1",
  name: "Weekly report",
  cron: "0 9 * * 1",
  timezone: "Europe/Stockholm",
};

const status = (name: string, more: object) => ["status", { status: name, ...more }] as const;

/**
 * Between them these events hold every field that the timeline reads. Their ids are ones that
 * `disorderedLog` uses too, so that they meet its other events.
 */
export const FULL_EVENTS: readonly (readonly [
  type: string,
  payload: Record<string, unknown>,
  envelope?: object,
])[] = [
  [
    "message",
    {
      role: "user",
      text: "Check the build",
      trigger: "timer",
      timer: { name: "Nightly" },
      turn: 2,
    },
    { clientMsgId: "c3", edited_from_seq: 1, run_id: "r1", lease_epoch: 1, local_seq: 4 },
  ],
  ["message", { role: "user", text: "Go on", auto_resume: true }],
  ["message", { role: "user", text: "Replaced since" }, { superseded_by_seq: 900 }],
  ["message", { role: "system", text: "The computer was restarted." }],
  [
    "message",
    {
      role: "assistant",
      text: "See https://github.com/acme/shop/pull/12",
      turn: 2,
      attachments: [
        {
          ref: "att_3",
          kind: "image",
          name: "chart.png",
          size: 2048,
          content_type: "image/png",
          derived_from: "att_1",
          annotations: [{ x: 1 }],
          previewUrl: "blob:chart",
          caption: "Sales",
        },
      ],
    },
  ],
  ["thinking", { message_id: "th1", text: "In short", duration_ms: 4000, summary_only: true }],
  [
    "tool",
    {
      tool_call_id: "t0-1",
      tool: "Task",
      phase: "started",
      input: { description: "Read the tests", prompt: "Read them all" },
      subagent: {
        state: "completed",
        order: 1,
        description: "Read the tests",
        task_type: "local_workflow",
        workflow_name: "review",
        agent_type: "reader",
        brief: "Read them all",
        model: "model1",
        effort: "high",
        background: false,
        started_at: TIME,
        ended_at: TIME,
        duration_ms: 900,
        files: [{ path: "src/file1", added: 2, removed: 1 }],
        summary: "They pass.",
      },
    },
    { run_id: "r2" },
  ],
  [
    "tool",
    {
      tool_call_id: "t0-2",
      tool: "Edit",
      phase: "finished",
      input: { file_path: "src/file2" },
      exit_code: 0,
      file_count: 2,
      parent_tool_use_id: "t0-1",
      interrupted: true,
      mentions: ["src/file2"],
    },
  ],
  ["step", { step_id: "st1", status: "completed", result_text: "2 files", added: 3, removed: 1 }],
  [
    "plan",
    {
      plan_id: "p1",
      items: [{ id: "i1", title: "Test it", active_title: "Testing it", status: "in_progress" }],
      explanation: "First the tests.",
    },
  ],
  [
    "approval",
    {
      approval_id: "a0",
      kind: "permission",
      tool: "mail",
      detail: "Dear Jonas",
      action: { kind: "gmail_send", to: ["jonas@example.com"], subject: "Friday" },
      secret_request: { env_name: "API_KEY", reason: "To deploy", label: "Key" },
    },
  ],
  [
    "approval",
    {
      approval_id: "a1",
      kind: "question",
      tool_call_id: "t0-3",
      options: ["Left", "Right"],
      questions: [
        {
          question_id: "q1",
          header: "Side",
          question: "Which one?",
          options: [{ label: "Left" }],
          multi_select: true,
          allow_other: true,
          secret: false,
        },
      ],
    },
  ],
  ["error", { code: "upstream", message: "It broke.", detail: "502", retryable: true }],
  ["error", { code: "github_no_repo_access", message: "Allow it: https://example.com/access" }],
  ["error", { code: "plugin_skipped", message: "The linter didn’t load." }],
  status("turn_completed", {
    turn: 2,
    usage: { tokens: 1200 },
    git_branch: "fix/checkout",
    sources: [{ url: "https://example.com", title: "Example" }],
  }),
  status("model_switched", {
    model_switch: {
      from: modelRef("model0"),
      to: modelRef("model1"),
      reason: "auto_fallback",
      compacted: true,
      compact_result: "ok",
    },
  }),
  status("session_regrouped", {
    regroup: { kind: "to_recent", from_group: "p1", to_group: "none", run_project_id: "p1" },
  }),
  status("plan_gate", { plan_gate: { state: "cleared", client_msg_ids: ["c1", "c3"] } }),
  status("timer_event", {
    timer_event: {
      task_id: "task1",
      action: "skipped",
      name: "Nightly",
      reason: "busy",
      expires_at: TIME,
    },
  }),
  status("schedule_draft", { schedule_draft: schedule }),
  status("schedule_updated", { schedule_updated: schedule }),
  status("schedule_deleted", { schedule_deleted: schedule }),
  status("egress_guard", { egress_guard: { kind: "not_applied", reason: "no firewall" } }),
  status("egress_guard", {
    egress_guard: {
      kind: "blocked",
      scope: "machine",
      notice_id: "n1",
      more: 2,
      targets: [
        {
          addr: "10.0.0.7",
          port: 80,
          label: "private",
          count: 3,
          first_at: TIME,
          last_at: TIME,
          model_base_url: true,
        },
      ],
    },
  }),
  status("environment_waiting", { environment_wait: { state: "waiting", deadline: TIME } }),
];
