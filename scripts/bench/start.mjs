/*
 * Compares the app's first screen and initial scripts with those of a minimal app that is written
 * and exported on the spot. Both exports are served by the local cloud's server and opened in turn
 * in one browser with a slowed processor. The order of the steps matters: the exports and the
 * cloud's bundle have to exist before the servers start. Paths are relative to the working
 * directory, which has to be the project's root.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join, resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { expoEnv } from '../expoEnv.mjs';
import { bundleLocalCloud, LOCAL_CLOUD_BUNDLE } from '../localCloud.mjs';
import { median } from '../median.mjs';

const root = process.cwd();

/** Single starts vary by 15 %, so the medians need many rounds. */
const ROUNDS = 60;

/** The baseline: a minimal Expo app with React Navigation, one screen and one text. */
const emptyApp = {
  'package.json': '{ "name": "empty", "version": "1.0.0", "main": "index.js" }',
  'app.json':
    '{ "expo": { "name": "Empty", "slug": "empty", "platforms": ["web"], "web": { "bundler": "metro" }, "experiments": { "reactCompiler": true } } }',
  'metro.config.js': `
    const config = require('expo/metro-config').getDefaultConfig(__dirname);
    const { getTransformOptions } = require('../../metro.config.js').transformer;
    config.transformer.getTransformOptions = getTransformOptions;
    module.exports = { ...config, watchFolders: [${JSON.stringify(root)}] };`,
  'index.js': `
    import { registerRootComponent } from 'expo';
    import { Text } from 'react-native';
    import { NavigationContainer } from '@react-navigation/native';
    import { createStackNavigator } from '@react-navigation/stack';

    const Stack = createStackNavigator();
    const Page = () => <Text>Sign In</Text>;
    registerRootComponent(() => (
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Page" component={Page} />
        </Stack.Navigator>
      </NavigationContainer>
    ));`,
};

function exportEmptyApp() {
  const folder = 'dist/empty';
  // A leftover folder would still hold the link to `node_modules`, and creating it again would
  // fail.
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const [name, text] of Object.entries(emptyApp)) writeFileSync(join(folder, name), text);
  // The target is relative to the link's own folder, so it leads to the project's packages and
  // both apps use the same libraries.
  symlinkSync('../../node_modules', join(folder, 'node_modules'));
  // The command runs inside the new folder, so its path has to be absolute, while the output lands
  // in `dist/empty/web`.
  execFileSync(resolve('node_modules/.bin/expo'), ['export', '--platform', 'web', '--output-dir', 'web'], {
    cwd: folder,
    env: { ...expoEnv, CI: '1' },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  return join(folder, 'web');
}

/** The size of the scripts that an exported app loads at start-up, without its lazy chunks. */
const initialScriptKB = (folder) =>
  [...readFileSync(join(folder, 'index.html'), 'utf8').matchAll(/<script src="([^"]+)"/g)].reduce(
    (sum, [, name]) => sum + readFileSync(join(folder, name)).length / 1000,
    0,
  );

/** Milliseconds until the first screen is rendered, with an empty browser cache. */
async function timeToFirstScreen(browser, origin) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  // A phone's processor is several times slower than a desktop's.
  const session = await context.newCDPSession(page);
  // Set before the page is opened, so that loading the scripts is slowed as well.
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.addInitScript(() => {
    const poll = () => {
      // `performance.now()` counts from the start of the navigation, so the figure includes
      // loading. Both apps show this text on their first screen. Until then the check is repeated
      // in each frame.
      if (document.body?.textContent.includes('Sign In')) console.log('shownAt', performance.now());
      else requestAnimationFrame(poll);
    };
    poll();
  });
  // `waitForFunction` would run Playwright's own script in the page while the app starts, and be measured with it.
  const [message] = await Promise.all([
    page.waitForEvent('console', (each) => each.text().startsWith('shownAt ')),
    page.goto(origin),
  ]);
  await context.close();
  // Takes the number out of the message: `shownAt 812.5` gives 812.5.
  return Number(message.text().split(' ')[1]);
}

export default async function benchStart() {
  // Returns what the command prints, which the browser's path below depends on. Its errors go
  // straight to the terminal.
  const node = (...command) => execFileSync(process.execPath, command, { stdio: ['ignore', 'pipe', 2] });
  node('scripts/export.mjs', 'web');
  // The app comes first and the empty one second; servers, times and script sizes keep this order.
  const folders = ['dist/web', exportEmptyApp()];
  await bundleLocalCloud();
  const { newCloud, serve } = createRequire(import.meta.url)(resolve(LOCAL_CLOUD_BUNDLE));
  // Each app gets a server and a cloud of its own, so they share no state.
  const servers = await Promise.all(folders.map((folder) => serve(folder, newCloud())));
  const browser = await chromium.launch({ executablePath: node('scripts/chromium.mjs').toString().trim() });

  const times = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    // The apps take turns within a round, so a machine that slows down over time affects both
    // alike. Loading them at once would make them compete for the processor.
    for (const [index, { origin }] of servers.entries())
      times[index].push(await timeToFirstScreen(browser, origin));
  }
  await browser.close();
  await Promise.all(servers.map((server) => server.close()));

  const [ours, empty] = times.map(median);
  const [code, emptyCode] = folders.map(initialScriptKB);
  // Only the first screen's ratio has a budget: 360 ms against 300 ms gives 1.2 and meets it. The
  // other figures are just reported.
  return [
    { name: 'Start: first screen', value: ours, unit: 'ms' },
    { name: 'Start: first screen against an empty app', value: ours / empty, budget: 1.3, unit: '×' },
    { name: 'Start: initial JavaScript', value: code, unit: 'KB' },
    { name: 'Start: initial JavaScript against an empty app', value: code / emptyCode, unit: '×' },
  ];
}
