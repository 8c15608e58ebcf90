/** Type tests for the routes. Only `tsc` reads this file, and fails if an expected error doesn't occur. */

import { useNavigation } from '@react-navigation/native';
import type { AppNavigation, ScreenProps } from 'src/components/navigators';

export function navigating(navigation: AppNavigation): void {
  navigation.navigate('AlarmDetails', { alarmId: 'a', parentScreen: 'Home' });
  navigation.navigate('TabComponent', { screen: 'Home', params: { screen: 'Billing' } });
  // @ts-expect-error no such route
  navigation.navigate('NoSuchPage', { nonsense: 1 });
  // @ts-expect-error the parameters are missing
  navigation.navigate('AlarmDetails');
  // @ts-expect-error a misspelt parameter
  navigation.navigate('AlarmDetails', { alarmID: 'a', parentScreen: 'Home' });
  // @ts-expect-error the route is in another tab
  navigation.navigate('Alarms', { screen: 'Billing' });
  // @ts-expect-error no such route
  navigation.reset({ index: 0, routes: [{ name: 'SignIn' }] });
}

export function useRoutes({ route }: ScreenProps<'AlarmDetails'>): unknown {
  // @ts-expect-error no such route
  useNavigation().navigate('NoSuchPage');
  // @ts-expect-error no such parameter
  return route.params.id;
}
