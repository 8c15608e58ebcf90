/** The theme reads the device's metrics on import, so each case imports it again. */
function themeOn(OS: string, fontScale: number, width = 390) {
  jest.resetModules();
  const { Dimensions, PixelRatio, Platform } = require('react-native') as typeof import('react-native');
  jest.replaceProperty(Platform, 'OS', OS as 'ios');
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(fontScale);
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 800, scale: 3, fontScale });
  return require('./theme') as typeof import('./theme');
}

it.each([
  ['android', 1.5, 14],
  ['ios', 1.5, 15.4],
  // The system itself scales all texts, down to 11.2 here.
  ['android', 0.8, 14],
  ['ios', 0.8, 14],
])('on %s font size 14 at a system font scale of %d becomes %d', (os, scale, size) => {
  expect(themeOn(os, scale).fontSize(14)).toBeCloseTo(size);
});

it('fits tiles and actions to the width of the window', () => {
  const { styles } = themeOn('ios', 1.05, 360);
  expect(styles.box).toMatchObject({ width: 108, height: 108 });
  expect(styles.resourceActionButton).toMatchObject({ width: 70.5, height: 72 });
  expect(styles.alarmSectionHeaderText.fontSize).toBe(14);
});
