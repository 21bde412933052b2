// Runs the benchmarks named on the command line, or all of them: npm run bench -- bake
const benchmarks: Record<string, () => Promise<{ run(): void | Promise<void> }>> = {
  bake: () => import("./bake"),
  run: () => import("./run"),
  core: () => import("./core"),
  render: () => import("./render"),
  player: () => import("./player"),
  sound: () => import("./sound"),
  paint: () => import("./paint"),
  analysis: () => import("./analysis"),
};

const wanted = process.argv.slice(2);
for (const name of wanted.length > 0 ? wanted : Object.keys(benchmarks)) {
  if (!Object.hasOwn(benchmarks, name)) {
    console.error(`Unknown benchmark: ${name}. There are: ${Object.keys(benchmarks).join(", ")}`);
    process.exitCode = 2;
    continue;
  }
  console.log(`\n${name}`);
  await (await benchmarks[name]()).run();
}

export {};
