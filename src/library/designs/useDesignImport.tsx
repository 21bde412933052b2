// Brings the designs of a file into the user's library, and asks first where some are here already.
import { type ReactNode, useEffect, useRef, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { translate } from "../../i18n/translate";
import controls from "../../ui/controls/controls.module.css";
import { firstFocus } from "../../ui/controls/modal";
import { Alert } from "../../ui/controls/Question";
import { useAppStore } from "../../ui/state/store";
import { type ParsedDesigns, parseDesignFile } from "./designReader";
import { pickDesignFile } from "./pickDesignFile";
import styles from "./useDesignImport.module.css";
import { findClashes, type ImportSummary, saveImportedDesigns } from "./userLibrary";

interface ClashDialogProps {
  readonly designs: number;
  readonly clashes: number;
  readonly onCancel: () => void;
  readonly onReplace: () => void;
  readonly onKeepBoth: () => void;
}

function ClashDialog({ designs, clashes, onCancel, onReplace, onKeepBoth }: ClashDialogProps) {
  const t = useTranslate();
  const title = designs === 1 ? t("library.arrivingTitleOne") : t("library.arrivingTitle", { n: designs });
  const found = clashes === 1 ? t("library.arrivingOneClash") : t("library.arrivingManyClashes", { n: clashes });
  const answers = (
    <>
      <button type="button" className={controls.button} onClick={onCancel}>
        {t("library.cancel")}
      </button>
      <button type="button" className={controls.button} onClick={onReplace}>
        {t("library.replace")}
      </button>
      <button type="button" className={controls.primary} ref={firstFocus} onClick={onKeepBoth}>
        {t("library.keepBoth")}
      </button>
    </>
  );
  return (
    <Alert title={title} answers={answers} className={styles.clash} onCancel={onCancel}>
      <p>{t("library.arrivingBody", { clashes: found })}</p>
      <p className={controls.note}>{t("library.arrivingBuiltIn")}</p>
    </Alert>
  );
}

/** What a finished import tells the user. */
function importNotice({ saved, renamed }: ImportSummary, problems: readonly string[]): string {
  const count = saved === 1 ? translate("library.importedOne") : translate("library.imported", { n: saved });
  const clause = renamed > 0 ? translate("library.importedRenamed", { n: renamed }) : "";
  return [`${count}${clause}.`, ...problems].join(" ");
}

interface DesignImport {
  /** Lets the user choose a file. Must be called while a click is handled. */
  readonly bringIn: () => void;
  /** The question about designs that are here already. */
  readonly dialog: ReactNode;
  /** Grows with every finished import: the catalogue then shows the user's own designs. */
  readonly showMine: number;
}

/** `notify` gets one notice for each import that wasn't cancelled. */
export function useDesignImport(notify: (notice: () => string) => void): DesignImport {
  const [clash, setClash] = useState<{ readonly parsed: ParsedDesigns; readonly clashes: number } | null>(null);
  const [showMine, setShowMine] = useState(0);
  const left = useRef(false);
  useEffect(() => {
    left.current = false;
    return () => {
      left.current = true;
    };
  }, []);

  const store = async ({ designs, problems }: ParsedDesigns, keepBoth: boolean) => {
    // First of all: a second click must not store everything twice.
    setClash(null);
    try {
      const summary = await saveImportedDesigns(designs, keepBoth);
      useAppStore.getState().bumpLibrary();
      setShowMine((count) => count + 1);
      notify(() => importNotice(summary, problems));
    } catch {
      notify(() => translate("storage.writeFailed"));
    }
  };

  const bringIn = async () => {
    const file = await pickDesignFile();
    if (!file) return;
    if (file.tooBig) return notify(() => translate("xchg.tooBig"));
    if (file.text === null) return notify(() => translate("library.readFailed"));
    let parsed: ParsedDesigns;
    try {
      parsed = parseDesignFile(file.text);
    } catch (error) {
      return notify(() => (error instanceof Error && error.message) || translate("library.readFailed"));
    }
    if (parsed.designs.length === 0) return notify(() => parsed.problems.join(" "));
    const clashes = findClashes(parsed.designs).length;
    // A large file takes a while: whoever has gone on meanwhile can't be asked, and loses nothing.
    if (clashes > 0 && !left.current) setClash({ parsed, clashes });
    else await store(parsed, true);
  };

  const dialog = clash && (
    <ClashDialog
      designs={clash.parsed.designs.length}
      clashes={clash.clashes}
      onCancel={() => setClash(null)}
      onReplace={() => store(clash.parsed, false)}
      onKeepBoth={() => store(clash.parsed, true)}
    />
  );
  return { bringIn, dialog, showMine };
}
