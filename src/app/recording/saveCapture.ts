// Hands pictures and videos of the stage to the user.

import { type ShareResult, saveOrShareFile } from "../../ui/saveFile";

/** The file is named after this moment, in universal time. */
export function saveCapture(file: Blob, extension: string): Promise<ShareResult> {
  const moment = new Date().toISOString().slice(0, 19).replace(/[T:]/g, "-");
  return saveOrShareFile(`tarvex-${moment}.${extension}`, file, file.type);
}
