import { createStackNavigator } from '@react-navigation/stack';
import type { HeaderOptions, ScreenEntry } from './Screens';

const Stack = createStackNavigator();

interface Props {
  screenList: readonly ScreenEntry[];
  /** Options of every screen; its own are laid over them. */
  stackScreenOptions: HeaderOptions;
  /** The first screen of the list when absent. */
  initialRoute?: string;
}

export function StackNavigationComponent({ screenList, stackScreenOptions, initialRoute }: Props) {
  return (
    <Stack.Navigator initialRouteName={initialRoute} screenOptions={stackScreenOptions}>
      {screenList.map((screen) => (
        <Stack.Screen key={screen.name} {...screen} />
      ))}
    </Stack.Navigator>
  );
}
