/*
 * Opens the app with the sound lab in it, sets off a fracture of glass through the labelled
 * controls, and checks the status, the voices and the page's errors.
 */
import { expect, test } from "vitest";
import { openApp } from "./browser";

test("the sound lab plays what it is asked for, and is gone once it is closed", async () => {
  const { page, errors } = await openApp("?som=1");
  const lab = page.getByRole("region", { name: "Sound lab" });
  await lab.getByLabel("Material").selectOption("Glass (soda-lime)");
  await lab.getByLabel("Strength").fill("60");
  await lab.getByRole("button", { name: "Fracture" }).click();
  expect(await lab.getByRole("status").innerText()).toBe("Fracture · Glass (soda-lime)");
  // The voice count may lag behind the click, so this waits for the text instead of reading it
  // once.
  await lab.getByText("Voices: 1 of 20").waitFor();
  expect(await lab.getByRole("alert").count()).toBe(0);
  await lab.getByRole("button", { name: "Close" }).click();
  expect(await lab.count()).toBe(0);
  expect(errors).toEqual([]);
});
