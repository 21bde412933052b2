// Bytes as text: the form in which design files hold their sheets, and the phone app takes files.

/** `String.fromCharCode` takes no more arguments than the stack holds, and is ten times as slow with 16,384. */
const TEXT_RUN_BYTES = 4096;

export function bytesToBase64(bytes: Uint8Array): string {
  let text = "";
  for (let at = 0; at < bytes.length; at += TEXT_RUN_BYTES) {
    // Spread out as arguments they would take three times as long.
    text += Reflect.apply(String.fromCharCode, null, bytes.subarray(at, at + TEXT_RUN_BYTES));
  }
  return btoa(text);
}

/** Throws when the text is no base64. */
export function base64ToBytes(text: string): Uint8Array {
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let i = 0; i < bytes.length; i++) bytes[i] = binary.charCodeAt(i);
  return bytes;
}
