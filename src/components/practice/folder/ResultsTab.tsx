import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf } from '@/core/base/readers';
import { useNetworkState } from '@/core/data/useNetworkState';
import type { ReadResult } from '@/core/data/useReading';
import { timeAgo } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { ListState } from '@/ui/lists/ListState';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import type { FolderScope, PracticeResult } from './folder';
import { OFFLINE } from './offline';

interface ResultsTabProps {
  scope: FolderScope;
  results: ReadResult<PracticeResult[]>;
  refresh: () => unknown;
}

/** Results stay here until the doctor has signed them off. */
export function ResultsTab({ scope: { practiceId, patientId }, results, refresh }: ResultsTabProps) {
  const { online } = useNetworkState();
  const { row: signing, open, close } = useOpenRow(results.data);
  return (
    <>
      <ListState of={results} isEmpty={!results.data?.length} skeletons={3} empty={NOTHING_OUTSTANDING}>
        {results.data?.map((result, place) => (
          <ResultCard key={result.id || place} result={result} onSignOff={open} />
        ))}
      </ListState>
      {signing && (
        <FormSheet
          key={signing.id}
          visible
          thing={`sign-off ${signing.id}`}
          onClose={close}
          title="Sign off result"
          above={
            <CardHead
              title={signing.testName}
              caption="Signing off records that you have seen and actioned this result."
            />
          }
          fields={[{ name: 'note', label: 'Note (optional)', multiline: true, numberOfLines: 3 }]}
          offline={OFFLINE}
          send={({ note }) => practiceApi.acknowledgeResult(practiceId, patientId, signing.id, note.trim())}
          submit="Sign off"
          ok={(answer) => (fieldsOf(answer).alreadyAcknowledged === true ? 'Already signed off' : 'Result signed off')}
          fail="Could not sign off this result"
          buzz="success"
          refresh={refresh}
        >
          <Caption text={!online && 'You are offline — signing off needs a connection.'} tone="warning" />
        </FormSheet>
      )}
    </>
  );
}

const NOTHING_OUTSTANDING = {
  emoji: '✅',
  title: 'Nothing outstanding',
  description: 'Results released to your practice appear here until you sign them off.',
  fill: false,
};

function ResultCard({ result, onSignOff }: { result: PracticeResult; onSignOff: (id: string) => void }) {
  const { testName, isCritical, isAbnormal } = result;
  const now = useNow(60_000);
  const [released, added] = [timeAgo(result.releasedAt, now), timeAgo(result.addedAt, now)];
  return (
    <Card gap="sm">
      <CardHead title={testName} caption={released ? `Released ${released}` : added ? `Added ${added}` : '—'}>
        {isCritical ? <StatusBadge status="critical" /> : isAbnormal && <StatusBadge label="Abnormal" tone="warning" />}
      </CardHead>
      <Button
        label="Sign off"
        size="sm"
        onPress={() => {
          haptic.select();
          onSignOff(result.id);
        }}
      />
    </Card>
  );
}
