import { type PollResult, usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';

interface BoardPollOptions {
  /** For a list that is read only while its tab is on show. */
  enabled?: boolean;
  /** Another filter never shows the former one's list. */
  filter?: string;
}

/** One of a board's lists, of the facility where the person works. Without one nothing is asked. */
export function useBoardPoll<Data>(
  load: (facilityId: string) => Promise<Data>,
  interval: number,
  { enabled = true, filter = '' }: BoardPollOptions = {},
): PollResult<Data> {
  const facilityId = useFacilityId();
  return usePoll(() => load(facilityId), {
    interval,
    enabled: enabled && !!facilityId,
    pollKey: `${facilityId} ${filter}`,
  });
}
