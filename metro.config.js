const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// The values of build settings end up inside the transformed files, but don't count for the cache:
// without this a build could carry the addresses of an earlier one.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env)
    .filter(([name]) => name.startsWith("EXPO_PUBLIC_"))
    .sort(),
);

// A module runs when one of its exports is first used, not when it is imported: so the start doesn't
// pay for screens that nobody opens. What must run at the start needs a bare `import "…"`.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...args) => {
  const options = await getTransformOptions(...args);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// The sign-in kit asks for the browser's renderer also where it never uses it.
const isBrowserOnly = (name) => /^react-dom(\/|$)/.test(name);

// On phones every text passes a file of ours, which says why, and that alone finds React Native's own.
const TEXT = require.resolve("react-native/Libraries/Text/Text.js");
const PHONE_TEXT = require.resolve("./src/design/kit/phoneText.tsx");

config.resolver.resolveRequest = (context, name, platform) => {
  if (platform === "web") return context.resolveRequest(context, name, platform);
  if (isBrowserOnly(name)) return { type: "empty" };
  if (name === "react-native-own-text") return { type: "sourceFile", filePath: TEXT };
  const found = context.resolveRequest(context, name, platform);
  return found.filePath === TEXT ? { type: "sourceFile", filePath: PHONE_TEXT } : found;
};

// The development server would give any page that somebody has open the bundle, and with it the
// developer's settings. A link or a sign-in that leads to the app may come from another site.
config.server.enhanceMiddleware = (serve) => (request, response, next) => {
  const { "sec-fetch-site": site, "sec-fetch-dest": purpose } = request.headers;
  if (site !== "cross-site" || purpose === "document") serve(request, response, next);
  else response.writeHead(403).end();
};

module.exports = config;
