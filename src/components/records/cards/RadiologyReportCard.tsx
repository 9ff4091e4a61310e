import { ImageStrip } from '@/components/consult/imaging/ImageStrip';
import type { RadiologyResult } from '@/components/consult/imaging/radiologyResult';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { CardVariant } from './AdherenceHistoryCard';

interface RadiologyReportCardProps {
  report: RadiologyResult;
  /** A report has no date of its own: it takes that of the order which it answers. */
  orders: readonly { resultId?: string; date?: string }[];
  variant: CardVariant;
}

export function RadiologyReportCard({ report, orders, variant }: RadiologyReportCardProps) {
  const images = report.images.filter(({ link }) => isSafeExternalHttpUrl(link));
  const lines = Object.entries({
    Findings: report.findings,
    Impression: report.impression,
    Score: variant === 'summary' && report.standardizedScore,
    'Provider note': report.providerComment,
  }).filter(([, text]) => text);
  return (
    <Card elevation={variant === 'summary' ? 'none' : 'sm'} gap="sm">
      <CardHead
        title={`🩻 ${report.title}`}
        caption={orders.find(({ resultId }) => resultId && resultId === report.id)?.date}
      >
        <StatusBadge status={report.status} />
      </CardHead>
      {lines.map(([label, text]) => (
        <Text key={label} variant="caption">
          {label}: {text}
        </Text>
      ))}
      {images.length > 0 && <ImageStrip images={images} />}
    </Card>
  );
}
