/** A scene goes over one of the simulator's limits; `code` crosses the thread boundary with the message. */
export class SceneTooLargeError extends Error {
  override readonly name = "SceneTooLargeError";
  readonly code = "sceneTooLarge";

  constructor(detail: string) {
    super(`scene too large: ${detail}`);
  }
}
