// The symbols that several rooms show, in the colour of the text around them. Few fonts have the characters.
import controls from "./controls.module.css";

/** Stands for the settings, wherever they are opened. */
export const GEAR =
  "M10.1 4.5 10.3 1.6 13.7 1.6 13.9 4.5 15.9 5.4 18.1 3.5 20.5 5.9 18.6 8.1 19.5 10.1 22.4 10.3 22.4 13.7 19.5 13.9 18.6 15.9 20.5 18.1 18.1 20.5 15.9 18.6 13.9 19.5 13.7 22.4 10.3 22.4 10.1 19.5 8.1 18.6 5.9 20.5 3.5 18.1 5.4 15.9 4.5 13.9 1.6 13.7 1.6 10.3 4.5 10.1 5.4 8.1 3.5 5.9 5.9 3.5 8.1 5.4ZM12 8.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 1 0 0-7Z";

/** Stands for the material lab. */
export const FLASK =
  "M8.5 2h7v2H14v5l5.7 9.7A2.2 2.2 0 0 1 17.8 22H6.2a2.2 2.2 0 0 1-1.9-3.3L10 9V4H8.5ZM11.4 4v5.4L8.6 14.2h6.8L12.6 9.4V4Z";

/** Removes something; an outline about 12 pixels wide, round its own centre. */
export const BIN =
  "M-5.5 -3.5h11M-2 -3.5v-2h4v2M-4.3 -3.5l.6 8.6a1 1 0 0 0 1 .9h5.4a1 1 0 0 0 1 -.9l.6 -8.6M-1.3 -.7v4M1.3 -.7v4";

interface FilledIconProps {
  /** Path data in a box of 24 × 24. */
  readonly shape: string;
}

export function TabIcon({ shape }: FilledIconProps) {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="currentColor" fillRule="evenodd" aria-hidden>
      <path d={shape} />
    </svg>
  );
}

/** As large as the words beside it. */
export function WordIcon({ shape }: FilledIconProps) {
  return (
    <svg className={controls.wordIcon} viewBox="0 0 24 24" fill="currentColor" fillRule="evenodd" aria-hidden>
      <path d={shape} />
    </svg>
  );
}

export function BinIcon() {
  return (
    <svg width="14" height="14" viewBox="-7 -7 14 14" fill="none" stroke="currentColor" strokeWidth="1.2" aria-hidden>
      <path d={BIN} />
    </svg>
  );
}

/** Fits what is drawn into the view. */
export function FitIcon() {
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="none" stroke="currentColor" strokeWidth="1.5" aria-hidden>
      <circle cx="9" cy="9" r="5" />
      <path d="M9 1v4M9 13v4M1 9h4M13 9h4" strokeLinecap="round" />
    </svg>
  );
}

/** Four corners, as drawn for full screen everywhere. */
export function CornersIcon({ inwards = false }: { readonly inwards?: boolean }) {
  const corners = inwards
    ? "M5.5 1.5v4h-4M10.5 1.5v4h4M5.5 14.5v-4h-4M10.5 14.5v-4h4"
    : "M5.5 1.5h-4v4M10.5 1.5h4v4M5.5 14.5h-4v-4M10.5 14.5h4v-4";
  return (
    <svg width="16" height="16" viewBox="0 0 16 16" fill="none" stroke="currentColor" strokeWidth="1.5" aria-hidden>
      <path d={corners} />
    </svg>
  );
}
