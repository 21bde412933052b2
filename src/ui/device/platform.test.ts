/*
 * Loads the platform module under stubbed globals and checks which of its flags come out true and
 * how the page closes its window. The flags are constants that are worked out while the module
 * loads, so the stubs must be in place before the import. The module registry is emptied after
 * each test, or the next import would return the flags of the previous visit.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ANDROID_AGENT, DESKTOP_AGENT, IPHONE_AGENT, MAC_AGENT } from "./testDevice";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

interface Visit {
  readonly userAgent: string;
  readonly touchPoints?: number;
  readonly query?: string;
  readonly phoneShell?: "android" | "ios";
  readonly desktopShell?: object;
}

function load({ userAgent, touchPoints = 0, query = "", phoneShell, desktopShell }: Visit) {
  vi.stubGlobal("navigator", { userAgent, maxTouchPoints: touchPoints });
  vi.stubGlobal("location", { search: query });
  // Without a phone shell the global is stubbed as undefined, which the optional chaining in
  // `isNativeAndroid` takes for a page outside the app.
  vi.stubGlobal("TarvexShell", phoneShell && { platform: phoneShell });
  vi.stubGlobal("TarvexDesktop", desktopShell);
  return import("./platform");
}

test.each<[string, Visit, string[]]>([
  ["a computer", { userAgent: DESKTOP_AGENT }, ["IS_DESKTOP_MODE"]],
  [
    "a measured computer",
    { userAgent: MAC_AGENT, query: "?perf=1&freio=1" },
    ["BRAKE_MODE", "IS_DESKTOP_MODE", "PERF_MODE"],
  ],
  ["an iPad that passes for a Macintosh", { userAgent: MAC_AGENT, touchPoints: 5 }, []],
  ["an Android browser", { userAgent: ANDROID_AGENT }, ["BRAKE_MODE"]],
  ["an Android browser without the brake", { userAgent: ANDROID_AGENT, query: "?freio=0" }, []],
  ["the Android app", { userAgent: ANDROID_AGENT, phoneShell: "android" }, ["BRAKE_MODE", "IS_ANDROID_APP"]],
  ["the iPhone app", { userAgent: IPHONE_AGENT, phoneShell: "ios" }, ["IS_IOS_APP"]],
  [
    "the desktop app on a tablet",
    { userAgent: MAC_AGENT, touchPoints: 5, desktopShell: {} },
    ["HAS_DESKTOP_SHELL", "IS_DESKTOP_MODE"],
  ],
])("the page knows %s", async (_name, visit, expected) => {
  const platform = await load(visit);
  // Functions such as `closeAppWindow` and flags that are false drop out here, so a row lists
  // exactly the exports that equal true, in alphabetical order because of the sort below.
  const flags = Object.entries(platform).flatMap(([name, value]) => (value === true ? name : []));
  expect(flags.sort()).toEqual(expected);
});

test("where the desktop app can't close its window, the page closes itself", async () => {
  const log: string[] = [];
  vi.stubGlobal("window", { close: () => log.push("page") });
  const closeWindow = async (label: string) => {
    log.push(label);
    // The first call finds one entry and succeeds; the second finds two and throws, so
    // `closeAppWindow` falls through to `window.close`, which logs "page".
    if (log.length > 1) throw new Error("refused");
  };
  const { closeAppWindow } = await load({ userAgent: DESKTOP_AGENT, desktopShell: { closeWindow } });
  await closeAppWindow();
  await closeAppWindow();
  expect(log).toEqual(["main", "main", "page"]);
});
