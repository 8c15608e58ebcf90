import { Screens } from './Screens';

test.each(Object.entries(Screens))('%s resolves to a component', (_, { getComponent }) => {
  expect(getComponent()).toBeInstanceOf(Function);
});
