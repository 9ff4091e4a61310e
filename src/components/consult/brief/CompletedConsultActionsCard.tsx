import { useStore } from 'zustand';

import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { handoffLines } from '../handoff/handoffResult';
import { namesOf, type OrderRow } from '../orders/orders';
import { useUnsentPrescription } from '../prescribing/useUnsentPrescription';
import { consultDuration } from '../workspace/ConsultTimer';
import type { Workspace } from '../workspace/useWorkspace';

/** How the consultation ended, and the little that can still be done to it. */
export function CompletedConsultActionsCard({ workspace }: { workspace: Workspace }) {
  const { id, consult, clinician, draft, sheets, proceedToNextCase } = workspace;
  const { rx } = workspace.ownOrders;
  const unsent = useUnsentPrescription(id, draft, rx);
  const imaging = useStore(draft, (now) => now.imaging);
  const settleImaging = () => {
    // The completion took it along, unless a colleague was quicker: only the list of orders can tell.
    draft.setState({ imaging: imaging && { ...imaging, mayBeSent: true } });
    sheets.open('stagedImaging');
  };
  const duration = consultDuration(consult.startedAt, consult.endedAt);
  const lines = [
    '🔒 Clinical chat channel with this patient is now closed.',
    ...(duration ? [`Total consult time · ${duration}`] : []),
    ...handoffLines(sheets.staged.handoff ?? {}).map((line) => `• ${line}`),
  ];
  const isLate = ({ at = Infinity }: OrderRow) => at > (consult.endedAt ?? Infinity);
  const prescriptions = [
    prescribed(
      'Prescribed',
      rx.filter((order) => !isLate(order)),
    ),
    prescribed('Late prescription added', rx.filter(isLate)),
  ].flatMap((line) => line || []);
  return (
    <Stack>
      <Card tone="success" tinted gap="xs">
        <Text variant="bodyMedium" tone="success">{`✓ This consultation is ${consult.status.toLowerCase()}.`}</Text>
        {lines.map((line) => (
          <Text key={line} variant="caption">
            {line}
          </Text>
        ))}
      </Card>
      {!clinician.isNurseView && <Button label="🩺 Proceed to Next Case →" size="lg" onPress={proceedToNextCase} />}
      {clinician.canOrder && unsent.names.length > 0 && (
        <Notice tone="warning" text={`${unsent.names.join(', ')}: not prescribed yet.`} />
      )}
      {!!imaging && (
        <Notice
          tone="warning"
          text="The staged imaging order may not have gone out with this visit."
          button={{ label: 'Send or drop it', onPress: settleImaging }}
        />
      )}
      {clinician.canAddAddendum && (
        <Button label="📋 Add Timestamped Addendum" variant="outline" onPress={() => sheets.open('addendum')} />
      )}
      {clinician.canOrder && (
        <Button label="💊 Add Late Prescription" variant="outline" onPress={() => sheets.open('latePrescribe')} />
      )}
      {prescriptions.length > 0 && (
        <Card>
          {prescriptions.map((line) => (
            <Text key={line} variant="label">
              {line}
            </Text>
          ))}
        </Card>
      )}
    </Stack>
  );
}

function prescribed(what: string, [first, ...others]: OrderRow[]): string | undefined {
  const count = others.length ? ` (${others.length + 1})` : '';
  return first && `💊 ${what}${count} — ${[first, ...others].map(namesOf).join('; ')} on ${first.date ?? 'recently'}.`;
}
