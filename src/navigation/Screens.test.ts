import { resourceScreens, Screens } from './Screens';

test.each([...Object.values(Screens), ...resourceScreens])(
  '$name resolves to a component',
  ({ getComponent }) => {
    expect(getComponent()).toBeInstanceOf(Function);
  },
);
