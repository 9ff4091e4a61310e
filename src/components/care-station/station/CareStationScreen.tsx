import { useNavigation } from 'expo-router';
import { useEffect } from 'react';
import { useStore } from 'zustand';

import { careStationApi } from '@/core/api/endpoints/careStations';
import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { useLoad } from '@/core/data/useLoad';
import { readCareStationConfig } from '@/core/rules/careStationConfig';
import { unlockKiosk } from '@/core/session/kioskLock';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import { AssistedView } from '../assisted/AssistedView';
import { KioskView } from '../kiosk/KioskView';
import { StaffUnlockSheet } from '../kiosk/StaffUnlockSheet';
import { StationStepInSheet } from '../step-in/StationStepInSheet';
import { useBench } from '../terminal/incubationAlarm';
import { runForStaff, useIsStationDevice } from './identity';
import { StationContext, useNewStation, useStation, useStationState, type Station } from './station';
import { useKioskRules } from './useKioskRules';

/** Serves one walk-in at a time: who they are, their history and vitals, and their way to a doctor. */
export function CareStationScreen() {
  const station = useNewStation(useRouteParams());
  const isKiosk = useKioskRules(station);
  const isStation = useIsStationDevice();
  const hasStationPin = useHasStationPin(!isStation);
  useForgottenAddress(station);
  useBench(station);

  // The answer says nothing new; a refusal removes a registration that was revoked.
  useEffect(() => {
    if (isStation) careStationApi.me().catch(() => {});
  }, [isStation]);

  return (
    <StationContext value={station}>
      {isKiosk ? <KioskView /> : <AssistedView hasStationPin={hasStationPin} />}
      <WaysIn isStation={isStation} hasStationPin={hasStationPin} />
      <StationQuestion />
    </StationContext>
  );
}

/** The address names the first patient: once they are gone, a reload must not bring them back for the next. */
function useForgottenAddress({ store }: Station): void {
  const navigation = useNavigation<{ replaceParams: (params: object) => void }>();
  const hasMovedOn = useStore(store, ({ generation }) => generation > 0);
  useEffect(() => {
    if (hasMovedOn) navigation.replaceParams({});
  }, [navigation, hasMovedOn]);
}

/** False until it is known. */
function useHasStationPin(isStaffPhone: boolean): boolean {
  const facilityId = useFacilityId();
  const load = async () => readCareStationConfig(await adminApi.getCareStationConfig(facilityId));
  return useLoad((isStaffPhone && facilityId) || null, load).data?.hasStationPin ?? false;
}

function StationQuestion() {
  const question = useStationState((state) => state.question);
  if (!question) return null;
  const { answer, instead, ...words } = question;
  return (
    <ConfirmSheet visible {...words} onConfirm={() => answer(true)} onClose={() => answer(false)}>
      {instead && <Button label={instead.label} variant="outline" onPress={instead.choose} />}
    </ConfirmSheet>
  );
}

/** How staff get at the station: on a station device by their own PIN, on a locked phone by its exit PIN. */
function WaysIn({ isStation, hasStationPin }: { isStation: boolean; hasStationPin: boolean }) {
  const station = useStation();
  const { get, set } = station;
  const sheet = useStationState((state) => state.sheet);
  const close = () => set({ sheet: null });

  const handOverToStaff = () => {
    unlockKiosk({ endsWithStepIn: isStation });
    set({ mode: 'assisted', sheet: null });
  };
  const resume = () => {
    const { pendingAction } = get();
    set({ pendingAction: null });
    if (pendingAction) void runForStaff(station, pendingAction);
    else handOverToStaff();
  };

  return (
    <>
      <StationStepInSheet visible={sheet === 'stepIn'} onClose={close} onSteppedIn={resume} />
      {sheet === 'unlock' && !isStation && (
        <StaffUnlockSheet hasStationPin={hasStationPin} onUnlocked={handOverToStaff} onClose={close} />
      )}
    </>
  );
}
