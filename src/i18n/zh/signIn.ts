/** The login screen, and what a sign-in can fail of. */
export const signIn: Readonly<Record<string, string>> = {
  Welcome: "欢迎",

  "Continue with {brand}": "使用 {brand} 账号登录",
  "Signing in in your browser…": "正在浏览器中登录…",
  "Signing in was interrupted. Try again.": "登录被中断，请重试。",
  "Connecting was interrupted. Try again.": "连接被中断，请重试。",
  "Continue with Apple": "使用 Apple 继续",
  "Continue with Google": "使用 Google 继续",
  "Continue with GitHub": "使用 GitHub 继续",
  "Sign up with Apple": "使用 Apple 注册",
  "Sign up with Google": "使用 Google 注册",
  "Sign up with GitHub": "使用 GitHub 注册",
  "Signing in…": "正在登录…",
  "Creating account…": "正在创建账号…",

  "or use email": "或使用邮箱",
  "or sign up with email": "或使用邮箱注册",
  Email: "邮箱",
  Password: "密码",
  "Send code": "发送验证码",
  "Sending code…": "正在发送验证码…",
  "Sign in with password": "使用密码登录",
  "Use email code instead": "改用邮箱验证码",

  "Verification code": "验证码",
  "Sent to": "已发送至",
  Change: "更改",
  "Resend code": "重新发送验证码",
  "Verify and sign in": "验证并登录",
  "Verify and sign up": "验证并注册",
  "Verifying…": "正在验证…",

  "New to {brand}?": "还没有账号？",
  "Already have an account?": "已有账号？",
  "Sign in": "登录",
  "Sign up": "注册",

  // The sentences name both pages in the words of the links, the terms first: that is how the links
  // are found.
  "Terms of Service": "服务条款",
  "Privacy Policy": "隐私政策",
  "By continuing you agree to the {brand} Terms of Service and Privacy Policy.":
    "继续即表示你同意 {brand} 的服务条款与隐私政策。",
  "New accounts are created when you verify your email. By continuing you agree to the {brand} Terms of Service and Privacy Policy.":
    "验证邮箱后将创建新账号。继续即表示你同意 {brand} 的服务条款与隐私政策。",

  "No account uses this email. Sign up instead.": "没有使用此邮箱的账号，请先注册。",
  "An account already uses this email. Sign in instead.": "此邮箱已有账号，请直接登录。",
  "Enter a valid email address.": "请输入有效的邮箱地址。",
  "That code isn’t right. Check the email and try again.": "验证码不正确，请查看邮件后重试。",
  "That code has expired. Send a new one.": "验证码已过期，请重新发送。",
  "Enter the 6-digit code from the email.": "请输入邮件中的 6 位验证码。",
  "Enter your password.": "请输入密码。",
  "Email or password is incorrect.": "邮箱或密码不正确。",
  "This account doesn’t have a password. Sign in with an email code instead.":
    "此账号没有设置密码，请改用邮箱验证码登录。",
  "This password needs to be reset. Sign in with an email code instead.":
    "此密码需要重置，请改用邮箱验证码登录。",
  "Too many failed attempts. This account is temporarily locked. Try again later.":
    "失败次数过多，此账号已暂时锁定，请稍后重试。",
  "Sign-in was cancelled.": "已取消登录。",
  "Network connection failed. Check your network and try again.":
    "网络连接失败，请检查网络后重试。",
  "This account needs another sign-in step. Sign in on the {brand} website first.":
    "此账号还需要其他登录步骤，请先在 {brand} 网站登录。",
  "This account doesn’t have {product} access.": "此账号没有 {product} 的使用权限。",
  "You don’t have permission to do this.": "你没有权限执行此操作。",
  "Couldn’t save your sign-in on this device. Try again.": "无法在这台设备上保存登录状态，请重试。",
  "Sign-in didn’t finish. Try again.": "登录未完成，请重试。",
  "Sign-in timed out. Try again.": "登录超时，请重试。",
  "This sign-in couldn’t be verified. Try again.": "无法验证此次登录，请重试。",
  "Authorization was declined in the browser.": "已在浏览器中拒绝授权。",
  "Sign-in was rejected. Try again.": "登录被拒绝，请重试。",
  "Couldn’t open the browser. Try again.": "无法打开浏览器，请重试。",
};
