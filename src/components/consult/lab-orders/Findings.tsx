import type { BiomarkerFinding } from '@/core/rules/lab/biomarkers';
import { isOutsideRange, isWithinRange } from '@/core/rules/lab/referenceRange';
import { verdictOf } from '@/core/rules/lab/resultWords';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

/** A laboratory's results, the critical ones named first. */
export function Findings({ findings }: { findings: BiomarkerFinding[] }) {
  const critical = findings.filter(({ status }) => status === 'critical');
  return (
    <>
      {critical.length > 0 && (
        <Notice
          tone="danger"
          text={`⚠️ Critical Finding Detected (${critical.length})`}
          note={critical.map((finding) => `${finding.name}: ${measured(finding)}`).join(' • ')}
        />
      )}
      <Card
        title={findings.length ? `Biomarker Test Results (${findings.length})` : 'Biomarker Test Results'}
        elevation="none"
        gap="md"
      >
        {!findings.length && <Caption text="No individual biomarker test results attached to this order." />}
        {findings.map((finding, place) => (
          <Row key={place} align="start">
            <Stack grow gap="none">
              <Text variant="label">{finding.name}</Text>
              {!!finding.referenceRange && <Caption text={`Ref: ${finding.referenceRange}`} />}
            </Stack>
            <Stack grow gap="xs" align="end">
              <Text variant="label">{measured(finding)}</Text>
              <Flag finding={finding} />
            </Stack>
          </Row>
        ))}
      </Card>
    </>
  );
}

const measured = ({ value, unit }: BiomarkerFinding) => (unit ? `${value} ${unit}` : String(value));

const TONES = { critical: 'danger', high: 'warning', low: 'info' } as const;

/** Green only where the laboratory or its own range says so: what nobody flagged may be anything but normal. */
function Flag({ finding }: { finding: BiomarkerFinding }) {
  const { status, flag = '', value, hasValue, referenceRange, unit = '' } = finding;
  if (!hasValue && status === 'normal') return null;
  if (status !== 'normal') return <StatusBadge label={status.toUpperCase()} tone={TONES[status]} />;
  const compared = [value, referenceRange, unit || undefined] as const;
  // The laboratory's form begins with "normal": a potassium of 7.2 may only have been left so.
  if (isOutsideRange(...compared)) return <StatusBadge label="OUTSIDE RANGE" tone="warning" />;
  const isNormal = /^(normal|negative|n)$/i.test(flag.trim()) || (!flag && isWithinRange(...compared));
  const isPositive = verdictOf(`${value}`) === 'found';
  if (isNormal) return <StatusBadge label="NORMAL" tone={isPositive ? 'neutral' : 'success'} />;
  const tone = verdictOf(flag) === 'found' ? 'warning' : 'neutral';
  return <StatusBadge label={flag ? flag.toUpperCase() : 'Not flagged'} tone={tone} />;
}
