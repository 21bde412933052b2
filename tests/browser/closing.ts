// Closes what each test, and each file of tests, has opened: a run that nobody watches any more would slow down the next.
import { afterAll, afterEach, beforeEach } from "vitest";
import { closePages, openCount } from "./browser";

/** What was opened before all tests of a file stays open for them. */
let shared = 0;

beforeEach(() => {
  shared = openCount();
});

afterEach(() => closePages(shared));

afterAll(() => closePages(0));
