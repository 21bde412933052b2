// Lets the user choose a file of designs, in browsers and in the phone app alike.
import { isNativePlatform } from "../../platformProbes";
import { MAX_FILE_SIZE } from "./designWriter";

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

/** Null when the file can't be read. Not every browser tells when the user thinks again: then nothing follows. */
export function pickDesignFile(accept = ".json,application/json"): Promise<PickedFile | null> {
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
