/** The message box at the foot of the chat. */
export const composer: Readonly<Record<string, string>> = {
  Send: "发送",
  Queue: "排队发送",
  Steer: "即时调整",
  Stop: "停止",
  "Reply…": "回复…",
  "Message while it works…": "Agent 工作时也可以发消息…",
  "Listening…": "正在聆听…",

  "Stopped · changes kept": "已停止 · 改动已保留",
  "Couldn’t steer · queued instead": "未能即时调整 · 已改为排队发送",
  "Wait for attachments to finish uploading": "请等待附件上传完成",
  "Retry or remove the attachments that didn’t upload": "请重试或移除未上传成功的附件",

  Permissions: "权限",
  "Select model": "选择模型",
  "Context used": "上下文已用",
  "Context window": "上下文窗口",
  "{left}% left ({used} used / {total})": "剩余 {left}%（已用 {used} / {total}）",

  "Voice input": "语音输入",
  "Start recording": "开始录音",
  "Cancel recording": "取消录音",
  "Stop recording": "停止录音",
  "Recording waveform": "录音波形",
  "Couldn’t start voice input": "无法开始语音输入",
  "Couldn’t start recording": "无法开始录音",
  "Couldn’t save the recording": "无法保存录音",
  "Voice input isn’t available for this language on this device.": "此设备不支持该语言的语音输入。",
  "Voice input needs a network connection.": "语音输入需要网络连接。",
  "Voice input stopped unexpectedly.": "语音输入意外中断。",
  "Allow microphone and speech recognition access in Settings to use voice input.":
    "请在设置中允许使用麦克风和语音识别，以使用语音输入。",
  "Allow microphone access in Settings to use voice input.":
    "请在设置中允许使用麦克风，以使用语音输入。",
  "Voice-to-text isn’t available yet. Your recording wasn’t saved.":
    "语音转文字暂不可用，录音未保存。",

  // Slash commands.
  "Slash commands": "斜杠命令",
  "Couldn’t load commands": "无法加载命令",
  "No matching commands": "没有匹配的命令",
  "Shared in workspace": "工作区共享",
  "Source machine is offline": "来源设备已离线",
  "Not supported by this harness": "当前 Harness 不支持",
  Disabled: "已停用",
  "Only in sessions that run on this device": "仅限在这台设备上运行的会话",
  "Needs MCP bridging": "需要 MCP 桥接",
  "Not available in this session": "此会话中不可用",
};
