import { labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { BillingSignal } from './ledger';

const RISK_TONES = { high: 'danger', critical: 'danger', medium: 'warning', elevated: 'warning' } as const;

export const SignalCards = ({ signals }: { signals: BillingSignal[] }) => (
  <>
    <Notice
      tone="info"
      text="Advisory, not a computed figure"
      note="These signals are written by the assistant from the ledger records. The ledger itself is authoritative — check any item against the invoice before acting on it."
    />
    {signals.map(({ id, title, date, risk, description, status }) => (
      <Card key={id} gap="sm">
        <CardHead title={title} caption={date}>
          {!!risk && (
            <StatusBadge label={titleCase(risk)} tone={labelOf(RISK_TONES, risk.toLowerCase(), 'info' as const)} />
          )}
        </CardHead>
        {!!description && <Text>{description}</Text>}
        <Caption text={status} />
      </Card>
    ))}
  </>
);
