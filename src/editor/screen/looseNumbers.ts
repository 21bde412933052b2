// Numbers as people write them, in fields that take any of their ways.
import { getLocale } from "../../i18n/language";

/** The fewer digits the larger the size. */
export function formatMillimetres(value: number, useGrouping = true): string {
  const maximumFractionDigits = value < 10 ? 2 : value < 100 ? 1 : 0;
  return value.toLocaleString(getLocale(), { maximumFractionDigits, useGrouping });
}

/** NaN for what is no number. Where a text has both marks, points group the thousands. */
export function parseLooseNumber(text: string): number {
  const digits = text.replace(/\s/g, "");
  const plain = digits.includes(",") ? digits.replaceAll(".", "") : digits;
  return plain === "" ? Number.NaN : Number(plain.replace(",", "."));
}
