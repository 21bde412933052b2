// Hands a file to the user in the best way that the device offers: the phone app's share sheet, the browser's, or a
// download.

import { bytesToBase64 } from "../base64";
import { isCoarsePointer, isIosUserAgent, isNativePlatform } from "../platformProbes";
import { IS_ANDROID_APP, type PhonePlugins } from "./device/platform";

/** A multiple of 3: the base64 form of such slices can be put together. */
const CACHE_SLICE_BYTES = 3_145_728;
/** ms; by then the browser has read the file. */
const ADDRESS_LIFE = 10_000;
/** What the share sheet of an iPhone calls saving into the photo library. */
const SAVED_TO_PHOTOS = "com.apple.UIKit.activity.SaveToCameraRoll";

export type ShareOutcome = "shared" | "cancelled" | "downloaded";

export interface ShareResult {
  readonly outcome: ShareOutcome;
  /** Hands the same file over once more. */
  readonly again: () => Promise<ShareResult>;
  /** In the phone app: a copy is in the device's gallery. */
  readonly inGallery?: boolean;
  /** In the phone app: the user saved it into the photo library. */
  readonly inPhotos?: boolean;
}

/** Throws on a page without the phone shell. */
function phonePlugins(): PhonePlugins {
  if (!globalThis.TarvexPlugins) throw new Error("The phone shell offers no plugins");
  return globalThis.TarvexPlugins;
}

function readDataAddress(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}

export async function blobToBase64(blob: Blob): Promise<string> {
  // The address of an empty file may end before the comma.
  if (blob.size === 0) return "";
  if (typeof FileReader !== "undefined") {
    // The page stays alive meanwhile. Commas may stand in the file's type too, but not in the data.
    const address = await readDataAddress(blob);
    return address.slice(address.lastIndexOf(",") + 1);
  }
  return bytesToBase64(new Uint8Array(await blob.arrayBuffer()));
}

/** Puts a file into the phone app's cache and resolves to its address. */
export async function writeCacheFile(name: string, content: string | Blob): Promise<string> {
  const { FileCache } = phonePlugins();
  if (typeof content === "string") {
    await FileCache.write({ name, data: content, encoding: "utf8" });
  } else {
    // In slices: the bridge takes text, and a video as one text is more than a phone's memory holds.
    let at = 0;
    do {
      const data = await blobToBase64(content.slice(at, at + CACHE_SLICE_BYTES));
      if (at === 0) await FileCache.write({ name, data, encoding: "base64" });
      else await FileCache.append({ name, data, encoding: "base64" });
      at += CACHE_SLICE_BYTES;
    } while (at < content.size);
  }
  return (await FileCache.uri({ name })).uri;
}

/** Whether a copy of the cached picture or video is now in the gallery. */
async function saveToGallery(name: string, mime: string): Promise<boolean> {
  if (!IS_ANDROID_APP || !/^(image|video)\//.test(mime)) return false;
  try {
    await phonePlugins().Gallery.save({ name, mime });
    return true;
  } catch {
    return false;
  }
}

/** Opens the phone's share sheet. The sheet reports a dismissal and a failure alike. */
async function shareFileUri(uri: string, name: string, inGallery: boolean): Promise<ShareResult> {
  const again = () => shareFileUri(uri, name, inGallery);
  try {
    const { activityType } = await phonePlugins().ShareSheet.share({ title: name, url: uri });
    return { outcome: "shared", again, inGallery, inPhotos: activityType === SAVED_TO_PHOTOS };
  } catch {
    return { outcome: "cancelled", again, inGallery, inPhotos: false };
  }
}

async function shareInPhoneApp(name: string, content: string | Blob, mime: string): Promise<ShareResult> {
  const uri = await writeCacheFile(name, content);
  return shareFileUri(uri, name, await saveToGallery(name, mime));
}

/** Null when the browser can't share the file. */
async function shareInBrowser(file: File): Promise<ShareOutcome | null> {
  if (!navigator.canShare?.({ files: [file] })) return null;
  try {
    await navigator.share({ files: [file], title: file.name });
    return "shared";
  } catch (error) {
    return error instanceof Error && error.name === "AbortError" ? "cancelled" : null;
  }
}

function downloadFile(file: File): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.rel = "noopener";
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(link.href), ADDRESS_LIFE);
}

/** A file that can't be shared is downloaded. */
async function saveInBrowser(file: File): Promise<ShareResult> {
  // A video is too large for most share sheets; iPhones have no other way into the photo library.
  const shares = isCoarsePointer() && (!file.type.startsWith("video/") || isIosUserAgent());
  const outcome = shares ? await shareInBrowser(file) : null;
  if (outcome === null) downloadFile(file);
  return { outcome: outcome ?? "downloaded", again: () => saveInBrowser(file) };
}

export async function saveOrShareFile(
  name: string,
  content: string | Blob,
  mime = "application/octet-stream",
): Promise<ShareResult> {
  if (isNativePlatform()) {
    try {
      return await shareInPhoneApp(name, content, mime);
    } catch {
      // The web view may still do what a browser does.
    }
  }
  const type = (content instanceof Blob && content.type) || mime;
  return saveInBrowser(new File([content], name, { type }));
}

export async function shareJsonFile(name: string, text: string, mime = "application/json"): Promise<ShareOutcome> {
  return (await saveOrShareFile(name, text, mime)).outcome;
}
