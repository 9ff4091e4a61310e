import { currency } from '@/core/rules/money';
import { formatDateTime } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Dot } from '@/ui/Dot';
import { EmptyState } from '@/ui/EmptyState';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { InsuranceClaim } from './claims';

/** What is billed, and the way that the claim has come. */
export const ClaimLines = ({ claim: { lines, history } }: { claim: InsuranceClaim }) => (
  <>
    <Card title="Line items" gap="md">
      {!lines.length && (
        <EmptyState
          fill={false}
          emoji="🧾"
          title="No billable line items"
          description="Add at least one validated service line before submitting this claim."
        />
      )}
      {lines.map(({ description, caption, billedAmount, preAuthCode }, place) => (
        <Stack key={place} gap="xs">
          <Row>
            <Text grow>{description}</Text>
            <Text variant="label">{currency(billedAmount)}</Text>
          </Row>
          <Caption text={caption} />
          <Caption text={preAuthCode && `Pre-auth: ${preAuthCode}`} tone="info" />
        </Stack>
      ))}
    </Card>
    {history.length > 0 && (
      <Card title="History" gap="md">
        {history.map(({ status, at }, place) => (
          <Row key={place}>
            <Dot tone={place === history.length - 1 ? 'primary' : 'neutral'} />
            <Text grow>{status}</Text>
            <Caption text={formatDateTime(at)} />
          </Row>
        ))}
      </Card>
    )}
  </>
);
