/*
 * Drives the stack directly with a log that shows the order of its calls, then once through the
 * page's global function.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BackStack } from "./backStack";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

// "let go" comes before "A" because `back` reports the empty stack before it runs the last
// handler. B's error is swallowed, so that press still counts as true.
test("the back button closes what was opened last, and asks for itself only while something is open", () => {
  const log: string[] = [];
  const stack = new BackStack((open) => log.push(open ? "hold" : "let go"));
  stack.push(() => log.push("A"));
  const removeB = stack.push(() => {
    log.push("B");
    throw new Error("B fails");
  });
  expect([stack.back(), stack.back(), stack.back()]).toEqual([true, true, false]);
  removeB();
  expect(log).toEqual(["hold", "B", "let go", "A"]);
});

test("an overlay that was closed otherwise is skipped", () => {
  const log: string[] = [];
  const stack = new BackStack((open) => log.push(open ? "hold" : "let go"));
  const close = () => log.push("closed");
  const removeFirst = stack.push(close);
  const removeSecond = stack.push(close);
  removeFirst();
  // The second call finds its entry gone and leaves the equal handler's entry alone.
  removeFirst();
  expect(stack.size).toBe(1);
  removeSecond();
  expect(stack.back()).toBe(false);
  expect(log).toEqual(["hold", "let go"]);
});

test("the Android app's button reaches the page", async () => {
  const setOpen = vi.fn(() => Promise.reject(new Error("no such plugin")));
  vi.stubGlobal("TarvexShell", { platform: "android" });
  vi.stubGlobal("TarvexPlugins", { BackGuard: { setOpen } });
  // The import at the top has already loaded the module; without a reset, the stubs would come too
  // late for it.
  vi.resetModules();
  const { pushBackHandler } = await import("./backStack");
  const close = vi.fn();
  pushBackHandler(close);
  expect(globalThis.__tarvexBack?.()).toBe(true);
  expect(close).toHaveBeenCalledOnce();
  expect(setOpen.mock.calls).toEqual([[{ on: true }], [{ on: false }]]);
});
