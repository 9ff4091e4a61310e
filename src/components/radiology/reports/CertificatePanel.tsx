import { useState } from 'react';

import { SmallButtons } from '@/ui/lists/SmallButtons';
import { QrCode } from '@/ui/QrCode';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { OrderDesk } from '../order/useOrderDesk';
import {
  shareCertificate,
  verifyQr,
  type RadiologyQrVerification,
  type RadiologyReportCertificate,
} from './certificate';
import { releasedStep, type Report } from './useReport';

interface CertificatePanelProps {
  desk: OrderDesk;
  report: Report;
  certificate: RadiologyReportCertificate;
}

/** What proves that a report is the centre's own. */
export function CertificatePanel({ desk, report, certificate }: CertificatePanelProps) {
  const { qrToken, verificationUrl: code = qrToken } = certificate;
  const [verdict, setVerdict] = useState<RadiologyQrVerification>();
  const sharing = useAction();

  const sharePdf = () =>
    sharing.run('share', () => shareCertificate(desk.order.resultId, certificate).catch(notShared), {
      step: releasedStep(desk.order.resultId, report.result),
      refresh: report.reload,
    });
  const check = (token: string) =>
    desk.write('certificate', () => verifyQr(token), {
      ok: ({ isAuthentic }) =>
        isAuthentic ? 'QR authenticity confirmed' : { message: 'Verification returned invalid', variant: 'error' },
      fail: 'Could not verify QR token',
      then: setVerdict,
      refresh: undefined,
    });

  return (
    <Stack gap="sm">
      {!!code && <QrCode value={code} size={120} label="Verification code of the report" />}
      {!!qrToken && <Text variant="caption" muted center selectable>{`QR Token: ${qrToken}`}</Text>}
      <SmallButtons
        variant="outline"
        buttons={[
          { label: 'Share PDF', loading: sharing.busy(), onPress: sharePdf },
          !!qrToken && { label: 'Verify QR', disabled: desk.busy('certificate'), onPress: () => check(qrToken) },
        ]}
      />
      {verdict && (
        <Text variant="label" center tone={verdict.isAuthentic ? 'success' : 'danger'}>
          {verdict.isAuthentic ? `✓ Authentic report (${verdict.centerName})` : 'Verification failed'}
        </Text>
      )}
    </Stack>
  );
}

const notShared = () => {
  throw new Error('Could not share PDF');
};
