import { useState } from 'react';

import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { OrderDesk } from '../order/useOrderDesk';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { Scans } from '../scans/Scans';
import { AmendSheet } from './AmendSheet';
import { AssignSheet } from './AssignSheet';
import { loadCertificate, type RadiologyReportCertificate } from './certificate';
import { CertificatePanel } from './CertificatePanel';
import { CriticalAlertSheet } from './CriticalAlertSheet';
import { ScoreSheet } from './ScoreSheet';
import { SignoffSheet } from './SignoffSheet';
import type { Report } from './useReport';

/** The report, its scans, and what each role may do with it. */
export function ReportCard({ desk, report }: { desk: OrderDesk; report: Report }) {
  const may = useRadiologyRights();
  const { open, sheet } = desk;
  const { result, status } = report;
  // A superseded report must not be passed on as verified.
  const certified = result && JSON.stringify([status, result.texts]);
  const [issued, setIssued] = useState<{ of?: string; certificate: RadiologyReportCertificate }>();
  // On a slow line it was asked for before the text was there.
  if (issued && !issued.of && certified) setIssued({ ...issued, of: certified });
  const certificate = issued?.of === certified ? issued?.certificate : undefined;
  const isPreliminary = status === 'preliminary';

  const fetchCertificate = () =>
    desk.write('certificate', () => loadCertificate(desk.order.resultId), {
      ok: 'Verified QR PDF report ready',
      fail: 'Report must be finalized before PDF export',
      then: (certificate) => setIssued({ of: certified, certificate }),
      refresh: undefined,
    });
  const onReissued = () => {
    setIssued(undefined);
    return Promise.all([report.reload(), desk.refresh()]);
  };

  return (
    <Card gap="md">
      <CardHead title="Imaging & Report Release" isHeading>
        {!!status && (
          <StatusBadge
            label={status.toUpperCase()}
            tone={['final', 'amended'].includes(status) ? 'success' : 'warning'}
          />
        )}
      </CardHead>
      {report.failure && (
        <Notice
          tone="warning"
          text="The report or its scans could not be loaded."
          button={{ label: 'Try again', onPress: report.reload }}
        />
      )}
      {!!result?.texts.impression && <Text muted>{`Impression: ${result.texts.impression}`}</Text>}
      {!!result?.score && (
        <Text variant="label" tone="primary">
          Standardized Score: {result.scoreSystem ?? 'RADS'} {result.score}
        </Text>
      )}
      <Scans desk={desk} report={report} />
      <SmallButtons
        variant="outline"
        buttons={[
          may('signOff') &&
            isPreliminary && { label: '✍️ Sign Off & Finalize', variant: 'primary', onPress: () => open('signoff') },
          may('examine') && { label: '📊 BI-RADS / Score', onPress: () => open('score') },
          may('assign') && isPreliminary && { label: '📡 Assign Radiologist', onPress: () => open('assign') },
          may('amend') && status === 'final' && { label: '📝 Amend Report', onPress: () => open('amend') },
          may('examine') && { label: '🚨 Critical Notify', onPress: () => open('critical') },
          { label: '📄 QR Verified PDF', disabled: desk.busy('certificate'), onPress: fetchCertificate },
        ]}
      />
      {certificate && (
        <CertificatePanel key={certificate.qrToken} desk={desk} report={report} certificate={certificate} />
      )}
      <SignoffSheet desk={desk} report={report} onReissued={onReissued} />
      <AssignSheet desk={desk} />
      <CriticalAlertSheet desk={desk} />
      {sheet === 'score' && <ScoreSheet desk={desk} report={report} />}
      {sheet === 'amend' && <AmendSheet desk={desk} report={report} onReissued={onReissued} />}
    </Card>
  );
}
