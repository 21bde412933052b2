// Lets the user choose a file of designs, in browsers and in the phone app alike.
import { isNativePlatform } from "../../platformProbes";
import { MAX_FILE_SIZE } from "./designWriter";

/** A file that is too big is not read. One that can't be read, such as one in the cloud, has no text. */
type PickedFile =
  | { readonly name: string; readonly text: string | null; readonly tooBig?: false }
  | { readonly name: string; readonly tooBig: true };

/** The choosers of phones don't know every file by its type. */
function pickerAccept(filter: string): string {
  return isNativePlatform() ? "*/*" : filter;
}

async function readPicked(file: File | undefined): Promise<PickedFile | null> {
  if (!file) return null;
  const { name, size } = file;
  if (size > MAX_FILE_SIZE) return { name, tooBig: true };
  return { name, text: await file.text().catch(() => null) };
}

let openInput: HTMLInputElement | null = null;

/** Null when nothing was chosen. Not every browser tells when the user thinks again: there nothing follows. */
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
    document.body.append(input);
    input.click();
  });
}
