// Lets the user choose a file of designs, in browsers and in the phone app alike.
import { translate } from "../../i18n/translate";
import { isNativePlatform } from "../../platformProbes";
import { MAX_FILE_SIZE } from "./designWriter";

/** The choosers of phones don't know every file by its type. */
function pickerAccept(filter: string): string {
  return isNativePlatform() ? "*/*" : filter;
}

async function readPicked(file: File | undefined): Promise<string | null> {
  if (!file) return null;
  if (file.size > MAX_FILE_SIZE) throw new Error(translate("xchg.tooBig"));
  try {
    return await file.text();
  } catch {
    // One in the cloud may be out of reach.
    throw new Error(translate("library.readFailed"));
  }
}

let openInput: HTMLInputElement | null = null;

/**
 * The text of the file; rejects with what the user is to read when it can't be had. Not every browser tells when the user
 * thinks again: then nothing follows.
 */
export function pickDesignFile(accept = ".json,application/json"): Promise<string | null> {
  openInput?.remove();
  const input = document.createElement("input");
  openInput = input;
  input.type = "file";
  input.accept = pickerAccept(accept);
  input.hidden = true;
  return new Promise((resolve) => {
    input.addEventListener("change", () => {
      input.remove();
      resolve(readPicked(input.files?.[0]));
    });
    document.body.append(input);
    input.click();
  });
}
