import { useEffect, useLayoutEffect, useState } from 'react';
import { Platform } from 'react-native';
import type { AppNavigation } from 'src/components/navigators';
import { EulaAccepted, IOS, SIGNIN } from 'src/foundation/constants';
import { getData, storeData } from 'src/foundation/storage';
import { ignorePresses } from 'src/platform/PressBlocker';
import { androidEulaData, iosEulaData } from './agreement';
import { EulaPageView } from './EulaPageView';

/** Longer than a double tap on "Sign In", whose second tap would accept the agreement unread. */
const IGNORED_PRESSES_MS = 500;

const eulaText = Platform.OS === IOS ? iosEulaData : androidEulaData;

/** The licence agreement. It must be accepted before the first sign-in, and can be reread from the About page. */
export function EulaPageScreen({ navigation }: { navigation: AppNavigation }) {
  const [eulaAccepted, setEulaAccepted] = useState(false);
  const isBeforeSignIn = navigation.getState()?.routeNames.includes(SIGNIN) === true;

  useLayoutEffect(() => {
    if (isBeforeSignIn) ignorePresses(IGNORED_PRESSES_MS);
  }, [isBeforeSignIn]);

  useEffect(() => {
    getAcceptance().then(setEulaAccepted);
  }, []);

  async function acceptEula() {
    await storeData(EulaAccepted, true);
    if (isBeforeSignIn) navigation.reset({ index: 0, routes: [{ name: SIGNIN }] });
    else setEulaAccepted(true);
  }

  return (
    <EulaPageView
      eulaAccepted={eulaAccepted}
      eulaText={eulaText}
      acceptEula={acceptEula}
      fillsScreen={isBeforeSignIn}
    />
  );
}

async function getAcceptance(): Promise<boolean> {
  return (await getData(EulaAccepted)) === 'true';
}
