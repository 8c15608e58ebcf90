import { openPhone, platforms } from './openPhone';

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
    const tooEarly = [
      /^src\/sdk\/(?!common\/)[^/]+\//,
      /^src\/screens\/(?!signin\/)/,
      /^src\/navigation\/(pages|RootNavigator|sessionLoad)/,
      /^node_modules\/(@tanstack|d3-shape|react-native-quick-crypto|@react-navigation\/(drawer|bottom-tabs))\//,
    ];
    expect(evaluated.filter((file) => tooEarly.some((pattern) => pattern.test(file)))).toEqual([]);
  },
);
