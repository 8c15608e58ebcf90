// Generates the Android and iOS projects, and checks them for what is known to break a build or the app.
import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { join, relative } from 'node:path';
import { testEnv } from './expoEnv.mjs';

/** A copy of what the projects are made from, so that the developer's own ones stay as they are. */
const folder = 'dist/native';

/**
 * Takes the tool's path from the project's root, because `cwd` may be another folder. A tool that
 * exits with an error makes this throw, which ends the script before any check.
 */
const run = (tool, args, cwd) =>
  execFileSync(join(process.cwd(), 'node_modules/.bin', tool), args, {
    cwd,
    env: { ...testEnv, CI: '1' },
    encoding: 'utf8',
  });
/**
 * A missing file reads as empty text, so the checks that look for a setting report it instead of
 * crashing.
 */
const read = (path) => (existsSync(join(folder, path)) ? readFileSync(join(folder, path), 'utf8') : '');

function generate() {
  // Leftovers of an interrupted run would otherwise mix with the new projects.
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const file of ['package.json', 'app.json', 'app.config.js']) cpSync(file, `${folder}/${file}`);
  // The targets are relative to the link's own folder: from dist/native, two levels up is the
  // project's root.
  for (const shared of ['node_modules', 'plugins', 'src'])
    symlinkSync(`../../${shared}`, `${folder}/${shared}`);
  run('expo', ['prebuild', '--no-install'], folder);
}

/** The Gradle files of the app and of every library that autolinking adds to it. */
function gradleFiles() {
  const linked = (command) =>
    JSON.parse(run('expo-modules-autolinking', [command, '--platform', 'android', '--json']));
  const projects = [
    ...Object.values(linked('react-native-config').dependencies).map(({ platforms }) => platforms.android),
    ...linked('resolve').modules.flatMap(({ projects }) => projects ?? []),
  ];
  // Library folders come from the autolinking tools; `relative` brings their paths into the same
  // form as the app's, for the messages.
  return [
    `${folder}/android`,
    `${folder}/android/app`,
    ...projects.map(({ sourceDir }) => sourceDir),
  ].flatMap((directory) =>
    readdirSync(directory)
      .filter((name) => /\.gradle(\.kts)?$/.test(name))
      .map((name) => relative('.', join(directory, name))),
  );
}

function* problems() {
  for (const file of gradleFiles()) {
    // Drops lines that are only a comment, so that a commented-out jcenter() isn't reported.
    const code = readFileSync(file, 'utf8').replace(/^\s*\/\/.*/gm, '');
    if (/\bjcenter\s*\(/.test(code)) yield `${file} calls jcenter(), which Gradle 9 no longer has.`;
  }

  // The app's folder is named after the app, so it is recognised by its Info.plist.
  const app = readdirSync(`${folder}/ios`).find((name) => read(`ios/${name}/Info.plist`));
  if (!/UIApplicationSceneManifest.*UISceneDelegateClassName/s.test(read(`ios/${app}/Info.plist`))) {
    yield 'Info.plist has no scene manifest, which the iOS 27 SDK requires at launch.';
  }

  const manifest = read('android/app/src/main/AndroidManifest.xml');
  if (!manifest.includes('android:allowBackup="false"'))
    yield 'Android would back up the vault without its key.';
  for (const permission of ['USE_BIOMETRIC', 'USE_FINGERPRINT']) {
    // A plain text match: the tools:node attribute must directly follow the permission's name, one
    // space apart.
    if (!manifest.includes(`${permission}" tools:node="remove"`)) {
      yield `The app would ask for ${permission}, although its vault has no entries that need biometrics.`;
    }
  }
  if (!manifest.includes('android:supportsRtl="false"'))
    yield 'On phones in Arabic or Hebrew, Android would mirror the app, whose texts are English.';
  if (!/android:configChanges="[^"]*\bfontScale\b/.test(manifest))
    yield 'A change of the font size would restart the activity, and end a sign-on in the web view.';
  if (!read('android/app/src/main/java/com/kyr/mobile/MainApplication.kt').includes('connections.evictAll()'))
    yield 'After a sleep, Android would send its requests into a dead connection.';
  // Without the attribute, `rulesFile` is undefined, no such file is found, and the loop below
  // reports all four domains.
  const rulesFile = manifest.match(/android:dataExtractionRules="@xml\/(\w+)"/)?.[1];
  const rules = read(`android/app/src/main/res/xml/${rulesFile}.xml`);
  const transfer = rules.match(/<device-transfer>(.*)<\/device-transfer>/s)?.[1] ?? '';
  for (const domain of ['root', 'file', 'database', 'sharedpref']) {
    if (!transfer.includes(`<exclude domain="${domain}" path="."`)) {
      yield `A phone-to-phone transfer would move the app's "${domain}" data without the vault's key.`;
    }
  }
}

generate();
/**
 * The spread runs the generator to its end. It reads the files as it goes, so this has to happen
 * before the folder is removed.
 */
const found = [...problems()];
rmSync(folder, { recursive: true, force: true });
for (const problem of found) console.error(problem);
process.exit(found.length ? 1 : 0);
