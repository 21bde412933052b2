// Runs in the empty page: lets a test call what the `….page.ts` files export.
const FILES = import.meta.glob<Record<string, (argument: unknown) => unknown>>("/tests/browser/*.page.{ts,tsx}");

declare global {
  var callExport: (file: string, name: string, argument: unknown) => unknown;
}

globalThis.callExport = async (file, name, argument) => (await FILES[`/${file}`]())[name](argument);
