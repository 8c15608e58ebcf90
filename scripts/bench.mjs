// Prints the figures that the project keeps an eye on: those of every file in scripts/bench, or of the ones named.
import { readdirSync } from 'node:fs';
import { installDependencies } from './install.mjs';

process.chdir(new URL('..', import.meta.url).pathname);
installDependencies();

const names =
  process.argv.length > 2
    ? process.argv.slice(2)
    : readdirSync('scripts/bench').map((file) => file.slice(0, -4));
let missed = 0;
for (const name of names) {
  const { default: measure } = await import(`./bench/${name}.mjs`);
  for (const { name, value, unit, aim } of await measure()) {
    const isMissed = value > aim;
    missed += isMissed;
    const figure = `${value.toFixed(2).padStart(9)} ${unit.padEnd(2)}`;
    console.log(
      `${name.padEnd(50)} ${figure}${aim !== undefined ? `  at most ${aim}${isMissed ? '  MISSED' : ''}` : ''}`,
    );
  }
}
console.log(missed ? `\n${missed} aims missed` : '\nEvery aim is met');
