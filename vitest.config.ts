import { readdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { defineConfig, type Plugin } from "vitest/config";

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

const alias = [
  { find: /^@\//, replacement: `${at("./src")}/` },
  { find: /^@local-service\//, replacement: `${at("./local-service")}/` },
  { find: /^@testing\//, replacement: `${at("./testing")}/` },
];

/** Views are tested as the browser draws them, so the same `.web` files are picked as in its bundle. */
const webAlias = [
  ...alias,
  { find: /^react-native$/, replacement: "react-native-web" },
  // Their CommonJS builds would require React Native itself, past the alias.
  {
    find: /^(react-native-svg|react-native-safe-area-context)$/,
    replacement: at("./node_modules/$1/lib/module/index.js"),
  },
];

/**
 * Files that share a process load each module once, which halves the run. So a test puts back
 * whatever it changes outside itself, such as the language.
 */
const shared = {
  isolate: false,
  env: { TZ: "Europe/Berlin" },
  // Tests don't wait, but a busy machine may take its time over the long ones.
  testTimeout: 30_000,
};

/**
 * Vitest 4.1 also keeps which file an import led to, and goes on to take that when a `.web` file has come
 * or gone beside it. So the names of those files count for what it keeps.
 */
const webFilesCount: Plugin = {
  name: "web-files-count",
  configureVitest({ experimental_defineCacheKeyGenerator }) {
    const files = readdirSync(at("./src"), { recursive: true, encoding: "utf8" });
    const names = files.filter((name) => /\.web\.tsx?$/.test(name)).join();
    experimental_defineCacheKeyGenerator(() => names);
  },
};

export default defineConfig({
  test: {
    // Most of a run is the transformation of modules, which then only happens once.
    experimental: { fsModuleCache: true },
    projects: [
      {
        resolve: { alias },
        test: {
          name: "logic",
          ...shared,
          environment: "node",
          include: ["{src,local-service,testing,scripts}/**/*.test.ts"],
        },
      },
      {
        plugins: [webFilesCount],
        resolve: {
          alias: webAlias,
          extensions: [".web.tsx", ".web.ts", ".tsx", ".ts", ".web.js", ".mjs", ".js", ".json"],
        },
        define: { __DEV__: "true" },
        test: {
          name: "views",
          ...shared,
          environment: "jsdom",
          include: ["src/**/*.test.tsx"],
          server: { deps: { inline: [/react-n(ative|avigation)/, /^expo/] } },
        },
      },
    ],
  },
});
