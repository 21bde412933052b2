// The program's mark and version, wherever they are shown.

export { version as APP_VERSION } from "../../../package.json";

export function LogoMark({ size }: { readonly size: number }) {
  return <img src="./logo-mark.png" alt="" width={size} height={size} draggable={false} />;
}
