// The program's mark and version, wherever they are shown.

export const APP_VERSION = "2.6.2";

export function LogoMark({ size }: { readonly size: number }) {
  return <img src="./logo-mark.png" alt="" width={size} height={size} draggable={false} />;
}
