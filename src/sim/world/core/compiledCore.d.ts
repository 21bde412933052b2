/** What `scripts/core.mjs` makes of the sources that the import names: the compiled module as base64 text. */
declare module "*?compiled" {
  const base64: string;
  export default base64;
}
