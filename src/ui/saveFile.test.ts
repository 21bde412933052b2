/*
 * Checks the ways by which a file leaves the app: the browser's share sheet, a download, or the
 * phone app's cache, gallery and sheet. The stubs write each step into one shared log, so a test
 * can compare both the result and the order of what happened. They have to be set before
 * `saveFile` is imported, since `IS_ANDROID_APP` is fixed when the platform module loads. Some
 * tests replace a stub afterwards, which works for what the code looks up anew at each call.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ANDROID_AGENT, DESKTOP_AGENT, IPHONE_AGENT } from "./device/testDevice";

const MIB = 1024 * 1024;
/**
 * The same identifier as the module's `SAVED_TO_PHOTOS`; `inPhotos` is true for exactly this
 * activity.
 */
const PHOTOS = "com.apple.UIKit.activity.SaveToCameraRoll";

/** What happened, in order. */
let log: string[];

beforeEach(() => {
  log = [];
  vi.resetModules();
  // A download leaves a timer of ten seconds that revokes the file's address; with fake timers it
  // doesn't fire after the test.
  vi.useFakeTimers();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

interface Browser {
  readonly userAgent: string;
  readonly touch: boolean;
  /** What the share sheet answers; "none" for a browser without one. */
  readonly share: "shares" | "AbortError" | "NotAllowedError" | "none";
}

/**
 * Can be called again within a test to change the browser's answer, since `navigator` is read at
 * the time of each share.
 */
function stubBrowser({ userAgent, touch, share }: Browser): void {
  vi.stubGlobal("matchMedia", () => ({ matches: touch }));
  vi.stubGlobal("navigator", {
    userAgent,
    maxTouchPoints: touch ? 5 : 0,
    canShare: share === "none" ? undefined : () => true,
    share: async ({ title, files }: { title: string; files: File[] }) => {
      // Logged before the refusal, so a sheet that was dismissed or failed still shows up in the
      // steps.
      log.push(`share ${title} ${files[0].type}`);
      // The second argument becomes the error's name, by which `shareInBrowser` tells a dismissal
      // from a failure: "AbortError" ends as cancelled, another name leads to the download.
      if (share !== "shares") throw new DOMException("refused", share);
    },
  });
  // The name is read at the click, after `downloadFile` has assigned it; the literal doesn't
  // declare that property, hence `Reflect.get`.
  const link = { click: () => log.push(`download ${Reflect.get(link, "download")}`), remove: () => {} };
  vi.stubGlobal("document", { documentElement: {}, createElement: () => link, body: { append: () => {} } });
}

const video = () => new Blob(["film"], { type: "video/mp4" });

// Each row gives the browser, the content, the outcome and the logged steps. Videos go to the
// share sheet on the iPhone but not on Android, where the same sheet is passed over for a
// download.
test.each<[string, Browser, Blob | string, string, string[]]>([
  ["a computer", { userAgent: DESKTOP_AGENT, touch: false, share: "shares" }, "{}", "downloaded", ["download a.x"]],
  ["a phone", { userAgent: ANDROID_AGENT, touch: true, share: "shares" }, "{}", "shared", ["share a.x text/x"]],
  [
    "an Android phone, a video",
    { userAgent: ANDROID_AGENT, touch: true, share: "shares" },
    video(),
    "downloaded",
    ["download a.x"],
  ],
  [
    "an iPhone, a video",
    { userAgent: IPHONE_AGENT, touch: true, share: "shares" },
    video(),
    "shared",
    ["share a.x video/mp4"],
  ],
  [
    "a user who thinks again",
    { userAgent: IPHONE_AGENT, touch: true, share: "AbortError" },
    "{}",
    "cancelled",
    ["share a.x text/x"],
  ],
  [
    "a share sheet that fails",
    { userAgent: IPHONE_AGENT, touch: true, share: "NotAllowedError" },
    "{}",
    "downloaded",
    ["share a.x text/x", "download a.x"],
  ],
  [
    "a phone without a share sheet",
    { userAgent: ANDROID_AGENT, touch: true, share: "none" },
    "{}",
    "downloaded",
    ["download a.x"],
  ],
])("in the browser a file leaves the best way: %s", async (_name, browser, content, outcome, steps) => {
  stubBrowser(browser);
  const { saveOrShareFile } = await import("./saveFile");
  // The type given here applies to the texts; a Blob with a type of its own keeps it, which is why
  // the video is logged as video/mp4 and not as text/x.
  expect(await saveOrShareFile("a.x", content, "text/x")).toMatchObject({ outcome });
  expect(log).toEqual(steps);
});

test("a video whose share sheet was dismissed can be shared again, and is downloaded where that fails", async () => {
  const iphone = { userAgent: IPHONE_AGENT, touch: true };
  stubBrowser({ ...iphone, share: "AbortError" });
  const { saveOrShareFile } = await import("./saveFile");
  const { again } = await saveOrShareFile("a.mp4", video());
  expect(await again()).toMatchObject({ outcome: "cancelled" });
  stubBrowser({ ...iphone, share: "NotAllowedError" });
  expect(await again()).toMatchObject({ outcome: "downloaded" });
  // Three attempts to share: the first call and both repeats. The last one fails for another
  // reason than a dismissal, so a download follows it.
  expect(log).toEqual([...new Array(3).fill("share a.mp4 video/mp4"), "download a.mp4"]);
});

/** A phone app; `share` answers the sheet, or fails as it does when the user dismisses it. */
function stubPhoneApp(platform: "android" | "ios", share: () => Promise<{ activityType?: string }>) {
  const files = new Map<string, string[]>();
  vi.stubGlobal("TarvexShell", { platform });
  vi.stubGlobal("TarvexPlugins", {
    FileCache: {
      // Writing starts the list of slices anew and appending extends it, so the returned map shows
      // how a file was cut up.
      write: async ({ name, data }: { name: string; data: string }) => files.set(name, [data]),
      append: async ({ name, data }: { name: string; data: string }) => files.get(name)?.push(data),
      uri: async ({ name }: { name: string }) => ({ uri: `cache/${name}` }),
    },
    Gallery: { save: async ({ name, mime }: { name: string; mime: string }) => log.push(`gallery ${name} ${mime}`) },
    ShareSheet: {
      share: ({ title, url }: { title: string; url: string }) => {
        log.push(`sheet ${title} ${url}`);
        return share();
      },
    },
  });
  return files;
}

test("in the Android app a video goes to the gallery, and a dismissed share sheet can be opened again", async () => {
  let dismissed = true;
  stubPhoneApp("android", async () => {
    if (dismissed) throw new Error("dismissed");
    return {};
  });
  const { saveOrShareFile } = await import("./saveFile");
  const result = await saveOrShareFile("a.mp4", video(), "video/mp4");
  // The copy was in the gallery before the sheet opened, so the dismissal doesn't take `inGallery`
  // back.
  expect(result).toMatchObject({ outcome: "cancelled", inGallery: true, inPhotos: false });
  dismissed = false;
  expect(await result.again()).toMatchObject({ outcome: "shared", inGallery: true });
  // The gallery appears once: `again` reopens the sheet with the cached address and neither writes
  // nor saves the file a second time.
  expect(log).toEqual(["gallery a.mp4 video/mp4", "sheet a.mp4 cache/a.mp4", "sheet a.mp4 cache/a.mp4"]);
});

test("in the iPhone app the photo library is an action of the share sheet", async () => {
  const files = stubPhoneApp("ios", async () => ({ activityType: PHOTOS }));
  const { saveOrShareFile } = await import("./saveFile");
  expect(await saveOrShareFile("a.json", "{}", "application/json")).toMatchObject({
    outcome: "shared",
    inGallery: false,
    inPhotos: true,
  });
  // Text goes into the cache as it is, in a single write, and not as base64.
  expect(files.get("a.json")).toEqual(["{}"]);
});

test("large files reach the phone app in slices that join to the same bytes", async () => {
  const files = stubPhoneApp("android", async () => ({}));
  const { writeCacheFile } = await import("./saveFile");
  // Values wrap at 256. The shifted term makes neighbouring blocks of 256 bytes differ: byte 0 is
  // 0, while byte 256 is 7936 + 1, stored as 1. Without it the pattern would repeat with each
  // block, and misplaced slices could go unnoticed.
  const bytes = Uint8Array.from({ length: 3 * MIB + 5 }, (_, at) => at * 31 + (at >> 8));
  await writeCacheFile("film", new Blob([bytes]));
  const slices = files.get("film") ?? [];
  // 3 MiB is exactly one slice, and 5 bytes are left for the second. As the slice length is a
  // multiple of 3, the first text ends without padding and the joined texts decode as one.
  expect(slices.map((slice) => Buffer.from(slice, "base64").length)).toEqual([3 * MIB, 5]);
  expect(Buffer.from(slices.join(""), "base64").equals(bytes)).toBe(true);
  // The loop writes before it tests the size, so an empty file is still created, with one empty
  // slice.
  await writeCacheFile("empty", new Blob());
  expect(files.get("empty")).toEqual([""]);
});

test("a phone app whose cache fails offers the file as a browser does", async () => {
  stubBrowser({ userAgent: ANDROID_AGENT, touch: true, share: "none" });
  // The shell is there but `TarvexPlugins` is not, so `phonePlugins` throws before anything is
  // cached. `saveOrShareFile` catches that and goes on as in a browser, here one without a share
  // sheet.
  vi.stubGlobal("TarvexShell", { platform: "android" });
  const { shareJsonFile } = await import("./saveFile");
  expect(await shareJsonFile("a.json", "{}")).toBe("downloaded");
  expect(log).toEqual(["download a.json"]);
});
