import { router } from 'expo-router';

import { useIsSignedIn } from '@/core/session/authStore';
import { AccessErrorState } from '@/ui/AccessErrorState';
import { Button } from '@/ui/Button';
import { compact } from '@/ui/sending/useFields';

import { askForStaff } from '../station/identity';
import { useStation, useStationState } from '../station/station';
import { arrivalOnShow, formOnShow } from '../station/stationState';

/** The account that was looked up is suspended. Told only beside its own form, whose phone the appeal goes by. */
export function Suspension() {
  const station = useStation();
  const suspension = useStationState((state) => state.suspension);
  const form = useStationState(formOnShow);
  const isSignedIn = useIsSignedIn();
  if (suspension?.enquiry.form !== form) return null;

  const appeal = () => {
    const state = station.get();
    // From the appeal it is one step to the screens of whoever is signed in.
    if (state.mode === 'kiosk' && isSignedIn) return askForStaff(station);
    router.push({ pathname: '/(auth)/suspension-appeal', params: compact({ identifier: arrivalOnShow(state).phone }) });
  };
  return (
    <>
      <AccessErrorState error={suspension.accessError} inline />
      <Button label="Submit Suspension Appeal" variant="outline" size="sm" onPress={appeal} />
    </>
  );
}
