// Leads to the site where players share their designs.

import { envText } from "../envKnob";
import { useTranslate } from "../i18n/hooks";
import { classNames } from "../ui/controls/classNames";
import controls from "../ui/controls/controls.module.css";
import { hasDesktopShell } from "../ui/device/platform";

/** A build without such a site shows no link. */
const COMMUNITY_URL = envText("TARVEX_COMMUNITY_URL", "");

export function CommunityLink({ className }: { readonly className?: string }) {
  const t = useTranslate();
  if (!COMMUNITY_URL || hasDesktopShell()) return null;
  return (
    <a
      className={classNames(controls.button, className)}
      href={COMMUNITY_URL}
      target="_blank"
      rel="noopener noreferrer"
      title={t("workshop.linkHint")}
    >
      {t("workshop.link")}
    </a>
  );
}
