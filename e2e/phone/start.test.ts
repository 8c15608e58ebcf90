import { bundledFiles, bundlePath } from './bundle';
import { openPhone, platforms } from './openPhone';

/** In the app's own folders the exceptions are named, so that a new or renamed file is covered. */
const NOT_AT_START = [
  /^src\/sdk\/(?!common\/)[^/]+\//,
  /^src\/screens\/(?!signin\/)/,
  /^src\/navigation\/(?!(LaunchNavigator|StackNavigationComponent|stackOptions|lazyScreen)\.)/,
  /^src\/foundation\/styles\./,
  /^node_modules\/@react-navigation\/bottom-tabs\//,
  /^node_modules\/@react-navigation\/drawer\//,
  /^node_modules\/@tanstack\//,
  /^node_modules\/d3-shape\//,
  /^node_modules\/react-native-quick-crypto\//,
];

test.each(platforms)(
  '%s: a first start evaluates no SDK service and no other screen before the launch page',
  async (os) => {
    const phone = openPhone(os);
    let files: string[] | undefined;
    // Taken at the commit itself: the app begins to read ahead as soon as it is idle.
    phone.native.views.onCommit(() => {
      if (phone.query('button', 'Sign In')) files ??= phone.evaluatedFiles();
    });
    const evaluated = await phone.waitFor('the launch page', () => files);

    expect(evaluated).toContain('src/screens/signin/LaunchPageScreen.tsx');
    expect(evaluated.filter((file) => NOT_AT_START.some((pattern) => pattern.test(file)))).toEqual([]);

    // A pattern that a rename has left without a file would guard nothing.
    const bundled = bundledFiles(bundlePath(phone.build, os));
    expect(NOT_AT_START.filter((pattern) => !bundled.some((file) => pattern.test(file)))).toEqual([]);
  },
);
