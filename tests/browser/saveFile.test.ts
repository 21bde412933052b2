import { expect, test } from "vitest";
import { openBlank } from "./browser";

test("the bytes of a file become text, whatever its type is called", async () => {
  const { page } = await openBlank();
  const texts = await page.evaluate(`import("/src/ui/saveFile.ts").then(({ blobToBase64 }) => Promise.all([
    blobToBase64(new Blob(["film"], { type: 'video/webm;codecs="vp9,opus"' })),
    blobToBase64(new Blob()),
  ]))`);
  expect(texts).toEqual([btoa("film"), ""]);
});
