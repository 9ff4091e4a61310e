/*
 * Lists a facility's nurse calls and lets staff acknowledge or resolve them. The card's head can
 * refresh the list at any time once the facility is known; the worklist below decides between
 * loading, refused, failed and filled. Answering a call goes through useAction, which is handed
 * the list's refresh along with the messages. The reading itself is owned by the parent and only
 * passed in.
 */
import { nurseCallApi } from '@/core/api/endpoints/nurseCalls';
import type { ReadResult } from '@/core/data/useReading';
import { nurseCallStatusLabel } from '@/core/rules/ward/nurseCalls';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { FailedPart, RefusalBanner } from '@/ui/readNotices';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { StaleNotice } from '../roster/StaleNotice';
import type { NurseCall } from './nurseCalls';

interface NurseCallsProps {
  facilityId: string;
  calls: ReadResult<NurseCall[]>;
}

export const NurseCallsCard = ({ facilityId, calls }: NurseCallsProps) => (
  <Card gap="md">
    <CardHead isHeading title="Nurse-call worklist" caption="Active requests for this facility">
      <Button
        label="Refresh"
        variant="outline"
        size="sm"
        fullWidth={false}
        disabled={!facilityId}
        loading={calls.isRefreshing}
        onPress={calls.refresh}
      />
    </CardHead>
    <Worklist facilityId={facilityId} calls={calls} />
  </Card>
);

/**
 * An unread list must not look like a quiet ward, so the failure says so outright.
 */
const UNAVAILABLE = 'The nurse-call worklist is unavailable. Do not assume it is empty.';

function Worklist({ facilityId, calls }: NurseCallsProps) {
  const { data, error, accessError, stale, refresh } = calls;
  const { run, busy } = useAction();
  // The call's id is the key of the action, and busy(id) asks for the same key, so one call's
  // buttons show loading without affecting another's.
  const answer = ({ id, patientName: about }: NurseCall, ok: string, send: () => Promise<unknown>) =>
    run(id, send, { about, ok, fail: 'Could not update the nurse call.', refresh });

  // The order of these checks matters. A refused access wins even over data already held, whereas
  // an ordinary error replaces the list only when there is no data; otherwise the old rows stay,
  // under the stale notice.
  if (!facilityId) return <Text muted>Loading facility context…</Text>;
  if (accessError) return <RefusalBanner error={accessError} onRetry={refresh} />;
  if (!data && error) return <FailedPart title={UNAVAILABLE} note={error.message} onRetry={refresh} />;
  if (!data) return <Text muted>Loading nurse calls…</Text>;
  // Emptiness is claimed only for a list that was read without error and isn't stale.
  return (
    <>
      <StaleNotice of={calls} name="worklist" />
      {!data.length && !error && !stale && <Text muted>No active nurse calls.</Text>}
      <Rows>
        {data.map((call, place) => {
          // The id is an empty string when the server sent none. The row then falls back to its
          // place as key, and its buttons are disabled, since there is no call to address.
          const { id, patientName, status, isUrgent, line } = call;
          return (
            <Stack key={id || place} gap="sm" role="group" aria-label={patientName}>
              {place > 0 && <Divider />}
              <CardHead title={patientName}>
                <StatusBadge status={status} label={nurseCallStatusLabel(status)} />
              </CardHead>
              <Text variant="label" tone={isUrgent ? 'danger' : undefined}>
                {line}
              </Text>
              <SmallButtons
                variant="outline"
                disabled={!id}
                buttons={[
                  status === 'submitted' && {
                    label: 'Acknowledge',
                    loading: busy(id),
                    // Offered only while the status is submitted; Resolve is there in every state,
                    // so a call can be resolved without being acknowledged first.
                    onPress: () =>
                      answer(call, 'Nurse call acknowledged', () => nurseCallApi.acknowledge(facilityId, id)),
                  },
                  {
                    label: 'Resolve',
                    variant: 'primary',
                    loading: busy(id),
                    // The resolution code is fixed: this card has no other outcome to choose.
                    onPress: () =>
                      answer(call, 'Nurse call resolved', () => nurseCallApi.resolve(facilityId, id, 'attended')),
                  },
                ]}
              />
            </Stack>
          );
        })}
      </Rows>
    </>
  );
}
