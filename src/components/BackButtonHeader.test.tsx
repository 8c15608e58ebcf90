import {
  createNavigationContainerRef,
  createNavigatorFactory,
  NavigationContainer,
  StackRouter,
  TabRouter,
  useNavigationBuilder,
} from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Fragment, type ReactNode } from 'react';
import { STACK_ROOT } from 'src/foundation/routes';
import { BackButtonHeader } from './BackButtonHeader';
import type { AppNavigation } from './navigators';

/** A minimal navigator that renders all of its screens. */
const minimalNavigator = (router: typeof TabRouter | typeof StackRouter) =>
  createNavigatorFactory((props: { children: ReactNode }) => {
    const { state, descriptors, NavigationContent } = useNavigationBuilder(router as typeof TabRouter, props);
    return (
      <NavigationContent>
        {state.routes.map(({ key }) => (
          <Fragment key={key}>{descriptors[key]?.render()}</Fragment>
        ))}
      </NavigationContent>
    );
  })();
const Tab = minimalNavigator(TabRouter);
const Stack = minimalNavigator(StackRouter);

interface PageProps {
  navigation: AppNavigation;
  route: { params?: object };
}

const Details = ({ navigation, route }: PageProps) => (
  <BackButtonHeader title="CPU above 90 %" navigation={navigation} {...route.params} />
);
const Page = () => null;

const AlarmsTab = () => (
  <Stack.Navigator>
    <Stack.Screen name={STACK_ROOT} component={Page} />
    <Stack.Screen name="AlarmDetails" component={Details as never} />
  </Stack.Navigator>
);

test.each([
  { parent: 'Home', stackParent: 'Alarms', destination: 'Home' },
  { parent: 'Alarms', stackParent: 'Alarms', destination: 'Alarms' },
  { parent: 'Home', destination: 'Alarms' },
])(
  'goes back from an alarm to $destination (parent $parent, stack $stackParent)',
  ({ destination, ...params }) => {
    const navigation = createNavigationContainerRef<Record<string, object | undefined>>();
    render(
      <NavigationContainer ref={navigation}>
        <Tab.Navigator>
          <Tab.Screen name="Home" component={Page} />
          <Tab.Screen name="Alarms" component={AlarmsTab} />
        </Tab.Navigator>
      </NavigationContainer>,
    );
    act(() => navigation.navigate('Alarms'));
    act(() => navigation.navigate('AlarmDetails', params));
    fireEvent.press(screen.getByRole('button', { name: /Go Back from CPU above 90 %/ }));
    const tabs = navigation.getRootState();
    expect(tabs?.routes[tabs.index]?.name).toBe(destination);

    // The alarms stack is back to its root screen only.
    expect(tabs).toMatchObject({
      routes: [{ name: 'Home' }, { name: 'Alarms', state: { routes: [{ name: STACK_ROOT }] } }],
    });
  },
);

test('restarts the timeout for a second toast', () => {
  jest.useFakeTimers();
  const onClose = jest.fn();
  const header = (key: number) => (
    <BackButtonHeader
      title="web-1"
      toastOptions={{ message: 'Failed', key }}
      toastOptionsCallback={onClose}
    />
  );
  render(header(1));
  act(() => jest.advanceTimersByTime(4000));
  screen.rerender(header(2));
  act(() => jest.advanceTimersByTime(4000));
  expect(onClose).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(2000));
  expect(onClose).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
