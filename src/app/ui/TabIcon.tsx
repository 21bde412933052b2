// Filled symbols in the colour of the text around them.

/** Stands for the settings, wherever they are opened. */
export const GEAR =
  "M10.1 4.5 10.3 1.6 13.7 1.6 13.9 4.5 15.9 5.4 18.1 3.5 20.5 5.9 18.6 8.1 19.5 10.1 22.4 10.3 22.4 13.7 19.5 13.9 18.6 15.9 20.5 18.1 18.1 20.5 15.9 18.6 13.9 19.5 13.7 22.4 10.3 22.4 10.1 19.5 8.1 18.6 5.9 20.5 3.5 18.1 5.4 15.9 4.5 13.9 1.6 13.7 1.6 10.3 4.5 10.1 5.4 8.1 3.5 5.9 5.9 3.5 8.1 5.4ZM12 8.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 1 0 0-7Z";

/** `shape` is path data in a box of 24 × 24. */
export function TabIcon({ shape }: { readonly shape: string }) {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="currentColor" fillRule="evenodd" aria-hidden>
      <path d={shape} />
    </svg>
  );
}
