// Makes a fresh clone ready: installs the locked packages and, with --browser, sees to a Chromium for the tests.
// Runs before anything is installed, so it uses Node.js alone.
import { execFileSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";
import { findChromium } from "./chromium.mjs";

const INSTALLED = "node_modules/.package-lock.json";

/** @param {string} command @param {string[]} args */
function run(command, ...args) {
  execFileSync(command, args, { stdio: "inherit", shell: process.platform === "win32" });
}

/** @param {string} reason @returns {never} */
function stop(reason) {
  console.error(`Tarvex: ${reason}`);
  process.exit(1);
}

function installPackages() {
  if (existsSync(INSTALLED) && statSync(INSTALLED).mtimeMs >= statSync("package-lock.json").mtimeMs) return;
  run("npm", "ci", "--no-audit", "--no-fund");
}

function installChromium() {
  if (findChromium()) return;
  const onDebian = existsSync("/etc/debian_version") && existsSync("/usr/bin/apt-get");
  if (!onDebian || process.getuid?.() !== 0) {
    stop("the browser tests need Chromium. Install it, or set CHROMIUM to the path of one, and run again.");
  }
  run("apt-get", "update");
  run("apt-get", "install", "--yes", "--no-install-recommends", "chromium");
}

const [major, minor] = process.versions.node.split(".").map(Number);
if (major < 20 || (major === 20 && minor < 19)) stop(`Node.js 20.19 or later is needed; this is ${process.version}.`);
installPackages();
if (process.argv.includes("--browser")) installChromium();
