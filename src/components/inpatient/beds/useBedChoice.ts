import { useState } from 'react';

import { useLoad } from '@/core/data/useLoad';

import { loadBeds, loadWards, type WardBed } from './wards';

interface BedChoiceOptions {
  /** Which of a ward's beds can be chosen. */
  offer: (beds: WardBed[]) => WardBed[];
  /** Chosen at first, if the hospital has it; else its first ward is. */
  firstWardId?: string;
}

/** A ward, and a bed that is on offer in that very ward. Nothing is read without a hospital. */
export function useBedChoice(hospitalId: string, { offer, firstWardId }: BedChoiceOptions) {
  const [chosen, setChosen] = useState<{ wardId?: string; bedId?: string | null }>({ wardId: firstWardId });
  const wards = useLoad(hospitalId || null, () => loadWards(hospitalId), {
    on: 'open',
    fail: 'Could not load facility wards',
  });
  const wardId = (wards.data?.find(({ id }) => id === chosen.wardId) ?? wards.data?.[0])?.id;
  const beds = useLoad(wardId ?? null, () => loadBeds(hospitalId, wardId ?? ''), {
    on: 'open',
    fail: 'Could not load beds for selected ward',
  });
  const freeBeds = offer(beds.data ?? []);
  return {
    wards,
    wardId,
    beds,
    freeBeds,
    bedId: freeBeds.find(({ id }) => id === chosen.bedId)?.id,
    chooseWard: (other: string) => setChosen({ wardId: other }),
    chooseBed: (bedId: string | null) => setChosen({ wardId, bedId }),
  };
}
