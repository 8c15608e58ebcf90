import { Screens } from './Screens';

test.each(Object.entries(Screens))('%s finds its page', (_, { getComponent }) => {
  expect(getComponent()).toBeInstanceOf(Function);
});
