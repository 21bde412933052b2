// Tells under the catalogue, or under the sheet of a phone, what has become of the last operation.

import { useReducer } from "react";
import { useTranslate } from "../i18n/hooks";
import { SymbolButton } from "../ui/controls/SymbolButton";
import styles from "./NoticeBar.module.css";

/** In the language in which it is asked for. */
export type Notice = (() => string) | null;

/** The notice of a screen, and what changes it: `useState` would call the notice instead of keeping it. */
export function useNotice() {
  return useReducer((_: Notice, next: Notice) => next, null);
}

interface NoticeBarProps {
  readonly notice: Notice;
  readonly onClose: () => void;
}

export function NoticeBar({ notice, onClose }: NoticeBarProps) {
  const t = useTranslate();
  return (
    <div role="status">
      {notice !== null && (
        <div className={styles.bar}>
          <p>{notice()}</p>
          <SymbolButton symbol="✕" title={t("library.noticeClose")} onClick={onClose} />
        </div>
      )}
    </div>
  );
}
