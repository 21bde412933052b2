import { blobToBase64 } from "../../src/ui/saveFile";

/** A file whose type has quotes and a comma in it, and an empty one. */
export function filesAsText(): Promise<string[]> {
  return Promise.all([
    blobToBase64(new Blob(["film"], { type: 'video/webm;codecs="vp9,opus"' })),
    blobToBase64(new Blob()),
  ]);
}
