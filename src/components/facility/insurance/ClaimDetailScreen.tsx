import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { insuranceApi } from '@/core/api/endpoints/insurance';
import { useLoad } from '@/core/data/useLoad';
import { wordOf } from '@/core/rules/answers';
import { titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { haptic } from '@/ui/haptic';
import { RecordState } from '@/ui/lists/RecordState';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';

import { ClaimLines } from './ClaimLines';
import { APPEALABLE_CLAIM_STATUSES, loadClaim } from './claims';
import { ClaimSummary } from './ClaimSummary';
import { useClaimActions } from './useClaimActions';

export function ClaimDetailScreen() {
  const id = wordOf(useRouteParams().id);
  return <ClaimDetail key={id} id={id} />;
}

function ClaimDetail({ id }: { id: string }) {
  const read = useLoad(id, () => loadClaim(id), { on: 'open', fail: 'Could not load claim' });
  const { submit, refreshStatus, busy } = useClaimActions(read.refresh);
  const [isAppealing, setAppealing] = useState(false);
  const appeal = () => {
    haptic.medium();
    setAppealing(true);
  };
  return (
    <Screen
      scroll
      title={read.data && !read.error ? `Claim ${titleCase(read.data.status)}` : 'Insurance claim'}
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      <RecordState of={read} skeletons={3} whenStale="replace">
        {(claim) => (
          <Columns>
            <ClaimSummary claim={claim} />
            <Column>
              <ClaimLines claim={claim} />
              {claim.isDraft && (
                <Button
                  label="Submit to HMO"
                  size="lg"
                  disabled={!claim.lines.length}
                  loading={busy()}
                  onPress={() => submit(id)}
                />
              )}
              {claim.isInFlight && (
                <Button
                  label="Refresh status"
                  size="lg"
                  variant="outline"
                  loading={busy()}
                  onPress={() => refreshStatus(id)}
                />
              )}
              {APPEALABLE_CLAIM_STATUSES.includes(claim.status) && (
                <Button label="Lodge appeal" size="lg" variant="danger" onPress={appeal} />
              )}
            </Column>
          </Columns>
        )}
      </RecordState>
      <ReasonSheet
        visible={isAppealing}
        thing={`appeal ${id}`}
        title="Lodge appeal"
        above={
          <Notice
            tone="danger"
            text="Appeal a denied claim"
            note="Provide a detailed reason for the appeal. This will be sent to the HMO for review."
          />
        }
        label="Appeal reason"
        placeholder="Explain why this claim should be reconsidered..."
        missing="Enter a reason for the appeal"
        submit="Submit appeal"
        send={(reason) => {
          haptic.medium();
          return insuranceApi.appealClaim(id, reason);
        }}
        ok="Appeal submitted"
        fail="Could not submit appeal"
        refresh={read.refresh}
        onClose={() => setAppealing(false)}
      />
    </Screen>
  );
}
