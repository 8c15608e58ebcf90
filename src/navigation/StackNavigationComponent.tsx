import { createStackNavigator } from '@react-navigation/stack';
import type { ComponentProps } from 'react';
import { useInsets } from 'src/components/insets';
import { type AppRoutes, type RouteName, STACK_ROOT } from 'src/foundation/routes';
import type { HeaderOptions, ScreenEntry } from './Screens';
import { headerBarOptions } from './stackOptions';

const Stack = createStackNavigator<AppRoutes>();

interface Props {
  screenList: readonly ScreenEntry[];
  /** Options of every screen; a screen's own options override them. */
  stackScreenOptions: HeaderOptions;
  /** Defaults to the first screen of the list. */
  initialRoute?: RouteName;
  screenListeners?: ComponentProps<typeof Stack.Navigator>['screenListeners'];
}

export function StackNavigationComponent(props: Props) {
  const { screenList, stackScreenOptions, initialRoute, screenListeners } = props;
  const { top } = useInsets();
  return (
    <Stack.Navigator
      initialRouteName={initialRoute}
      screenOptions={headerBarOptions(top)}
      screenListeners={screenListeners}
    >
      <Stack.Group screenOptions={stackScreenOptions}>
        {screenList.map((screen) => (
          <Stack.Screen key={screen.name} {...screen} />
        ))}
      </Stack.Group>
    </Stack.Navigator>
  );
}

/** The screens of a tab or drawer entry. The first one is registered as `STACK_ROOT`. */
export function nestedStack(first: ScreenEntry, ...others: ScreenEntry[]): ScreenEntry[] {
  return [{ ...first, name: STACK_ROOT }, ...others];
}
