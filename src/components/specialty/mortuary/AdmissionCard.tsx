import { formatDateTime, waitedSince } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Divider } from '@/ui/Divider';
import { type Remark, Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { BoardCard } from '../board/BoardCard';
import type { MortuaryAdmission } from './mortuary';
import type { ReleaseCheckState } from './useReleaseChecks';

export function AdmissionCard({ admission, release }: { admission: MortuaryAdmission; release: ReleaseCheckState }) {
  const { isReleased, admittedAt, releasedAt } = admission;
  const now = useNow(60_000);
  const inCare: Remark[] = [
    admittedAt && `In care ${waitedSince(admittedAt, now)}`,
    admission.hasClaimant ? { text: 'Claimant recorded', tone: 'success' } : 'No claimant recorded',
  ];
  return (
    <BoardCard
      title={admission.title}
      subtitle={admission.isFromOutside ? 'Brought in from outside' : 'Registered patient'}
      badge={<StatusBadge label={isReleased ? 'Released' : 'In care'} tone={isReleased ? 'neutral' : 'info'} />}
    >
      <Remarks
        of={[
          admission.storageLocation ?? 'Storage location not recorded',
          admittedAt && `Admitted ${formatDateTime(admittedAt)}`,
          ...(isReleased ? [releasedAt && `Released ${formatDateTime(releasedAt)}`] : inCare),
        ]}
      />
      {!isReleased && !!admission.id && <Readiness {...release} />}
    </BoardCard>
  );
}

function Readiness({ loading, result, error, check }: ReleaseCheckState) {
  if (!result) {
    return (
      <>
        {!!error && <Caption tone="danger" role="alert" text={error} />}
        <Button
          label={error ? 'Try again' : 'Check release readiness'}
          variant="outline"
          size="sm"
          loading={loading}
          onPress={check}
        />
      </>
    );
  }
  return (
    <>
      <Divider />
      <Text variant="label" tone={result.passed ? 'success' : 'warning'} aria-live="polite">
        {result.passed ? 'All release conditions are met' : 'Not ready for release'}
      </Text>
      {result.criteria.map(({ label, passed, detail }, place) => (
        <Row key={place} align="start">
          <Text
            variant="caption"
            strong
            tone={passed ? 'success' : 'warning'}
            aria-label={passed ? 'Met' : 'Outstanding'}
          >
            {passed ? '✓' : '•'}
          </Text>
          <Stack grow gap="none">
            <Text variant="caption">{label}</Text>
            <Caption text={detail} />
          </Stack>
        </Row>
      ))}
      <Caption text="Release itself is completed on the web dashboard, where the claimant's identification is recorded." />
      <Button label="Re-check" variant="ghost" size="sm" loading={loading} onPress={check} />
    </>
  );
}
