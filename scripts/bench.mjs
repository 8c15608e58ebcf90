// Runs every benchmark in scripts/bench, or only the named ones: `npm run bench sdk`.
import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { installDependencies } from './install.mjs';

// Must come before the imports below, since a benchmark may read the working directory as it
// loads.
process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installDependencies();

/**
 * Without arguments the folder listing supplies the names: `home.mjs` loses four characters and
 * becomes `home`.
 */
const names =
  process.argv.length > 2
    ? process.argv.slice(2)
    : readdirSync('scripts/bench').map((file) => file.slice(0, -4));
let missed = 0;
for (const name of names) {
  const { default: measure } = await import(`./bench/${name}.mjs`);
  for (const { name, value, unit, budget } of await measure()) {
    // Without a budget this is false, and a value equal to its budget still passes.
    const isMissed = value > budget;
    missed += isMissed;
    const figure = `${value.toFixed(2).padStart(9)} ${unit.padEnd(2)}`;
    console.log(
      `${name.padEnd(50)} ${figure}${budget !== undefined ? `  at most ${budget}${isMissed ? '  MISSED' : ''}` : ''}`,
    );
  }
}
console.log(missed ? `\nBudgets missed: ${missed}` : '\nAll budgets are met');
