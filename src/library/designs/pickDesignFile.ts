// Lets the user choose a file of designs, in browsers and in the phone app alike.
import { isIosUserAgent, isNativeIos, isNativePlatform } from "../../platformProbes";
import { MAX_FILE_SIZE } from "./designWriter";

/** Gives a browser time to hand over the chosen file once its chooser is gone, ms. */
const CHOICE_DELAY = 500;

/** A file that is too big is not read. */
type PickedFile =
  | { readonly name: string; readonly text: string; readonly tooBig?: false }
  | { readonly name: string; readonly tooBig: true };

/** The choosers of phones don't know every file by its type. */
function pickerAccept(filter: string): string {
  return isNativePlatform() ? "*/*" : filter;
}

async function readPicked(file: File | undefined): Promise<PickedFile | null> {
  if (!file) return null;
  const { name, size } = file;
  if (size > MAX_FILE_SIZE) return { name, tooBig: true };
  try {
    return { name, text: await file.text() };
  } catch {
    return null;
  }
}

let openInput: HTMLInputElement | null = null;

/** Null when nothing was chosen, or when the file can't be read. */
export function pickDesignFile(accept = ".json,application/json"): Promise<PickedFile | null> {
  openInput?.remove();
  const input = document.createElement("input");
  openInput = input;
  input.type = "file";
  input.accept = pickerAccept(accept);
  input.hidden = true;
  return new Promise((resolve) => {
    const settle = (picked: Promise<PickedFile | null> | null) => {
      input.remove();
      resolve(picked);
    };
    input.addEventListener("change", () => settle(readPicked(input.files?.[0])));
    input.addEventListener("cancel", () => settle(null));
    // Some browsers don't tell when the user thinks again; on iOS the window has its focus back before the choice.
    if (!isNativeIos() && !isIosUserAgent()) {
      const giveUp = () => setTimeout(() => input.files?.length || settle(null), CHOICE_DELAY);
      window.addEventListener("focus", giveUp, { once: true });
    }
    document.body.append(input);
    input.click();
  });
}
