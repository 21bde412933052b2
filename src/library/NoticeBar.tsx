// Tells under the catalogue, or under the sheet of a phone, what has become of the last operation.

import { useTranslate } from "../i18n/hooks";
import { SymbolButton } from "../ui/controls/SymbolButton";
import styles from "./NoticeBar.module.css";

interface NoticeBarProps {
  readonly notice: string | null;
  readonly onClose: () => void;
}

export function NoticeBar({ notice, onClose }: NoticeBarProps) {
  const t = useTranslate();
  return (
    <div role="status">
      {notice !== null && (
        <div className={styles.bar}>
          <p>{notice}</p>
          <SymbolButton symbol="✕" title={t("library.noticeClose")} onClick={onClose} />
        </div>
      )}
    </div>
  );
}
