import { HxField } from '@/components/consult/history/NurseHxFormBody';

import { useStation, useStationState } from '../station/station';

/** One text, which the chat and the structured history both show. */
export function StaffObservations(words: { label: string; placeholder: string }) {
  const { set } = useStation();
  const typed = useStationState((state) => state.staffObservations);
  return <HxField {...words} value={typed} onChangeText={(staffObservations) => set({ staffObservations })} />;
}
