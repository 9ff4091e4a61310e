import { Fragment } from 'react';

import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { StatusTone } from '@/ui/theme';

import { type Finding, isAbnormal, type LabWork } from './labWork';

/** Green is for the one word that means it. */
const TONES: Record<string, StatusTone> = {
  critical: 'danger',
  high: 'warning',
  abnormal: 'warning',
  'outside range': 'warning',
  low: 'info',
  normal: 'success',
};

export const FindingsCard = ({ lab, onCopyAbnormal }: { lab: LabWork; onCopyAbnormal: () => void }) => (
  <Card gap="sm" elevation="none">
    <CardHead
      isHeading
      title={lab.findings.length ? `Biomarker Results (${lab.findings.length})` : 'Biomarker Results'}
    >
      {lab.findings.some(isAbnormal) && (
        <Button label="Copy Abnormal" variant="outline" size="sm" fullWidth={false} onPress={onCopyAbnormal} />
      )}
    </CardHead>
    {!lab.findings.length && (
      <Text muted>
        {lab.isCompleted
          ? 'Investigation completed. No individual biomarker breakdown provided.'
          : 'Laboratory analysis in progress. Results will appear here once released.'}
      </Text>
    )}
    {lab.findings.map((finding, place) => (
      <Fragment key={place}>
        {place > 0 && <Divider />}
        <FindingRow finding={finding} />
      </Fragment>
    ))}
  </Card>
);

const FindingRow = ({ finding: { name, value, referenceRange, status } }: { finding: Finding }) => (
  <CardHead title={name} caption={!!referenceRange && `Ref: ${referenceRange}`}>
    <Text strong>{value}</Text>
    <StatusBadge
      label={status === 'not flagged' ? 'Not flagged' : status.toUpperCase()}
      tone={labelOf(TONES, status, 'neutral' as const)}
      dot={false}
    />
  </CardHead>
);
