import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, text } from '@/core/base/readers';
import { shareFile } from '@/platform/share';
import { QrCode } from '@/ui/QrCode';
import { share } from '@/ui/share';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import type { OrderDesk } from '../order/useOrderDesk';

export type RadiologyReportCertificate = Partial<
  Record<'pdfBase64' | 'pdfUrl' | 'verificationUrl' | 'qrToken', string>
>;

export async function loadCertificate(resultId: string): Promise<RadiologyReportCertificate> {
  const { pdfBase64, pdfUrl, verificationUrl, qrToken } = fieldsOf(await radiologyStaffApi.getResultPdf(resultId));
  return {
    pdfBase64: text(pdfBase64),
    pdfUrl: text(pdfUrl),
    verificationUrl: text(verificationUrl),
    qrToken: text(qrToken),
  };
}

/** What proves that a report is the centre's own. */
export function CertificatePanel({ desk, certificate }: { desk: OrderDesk; certificate: RadiologyReportCertificate }) {
  const { qrToken, verificationUrl: code = qrToken } = certificate;
  const [verdict, setVerdict] = useState<Awaited<ReturnType<typeof verify>>>();
  const sharing = useAction();

  const sharePdf = () =>
    sharing.run('share', () => shareCertificate(desk.order.resultId, certificate), {
      word: () => 'Could not share PDF',
    });
  const check = (token: string) =>
    desk.write(() => verify(token), {
      ok: ({ isAuthentic }) =>
        isAuthentic ? 'QR authenticity confirmed' : { message: 'Verification returned invalid', variant: 'error' },
      fail: 'Could not verify QR token',
      then: setVerdict,
      refresh: undefined,
    });

  return (
    <Stack gap="sm" align="center">
      {!!code && <QrCode value={code} size={120} label="Verification code of the report" />}
      {!!qrToken && <Text variant="caption" muted center selectable>{`QR Token: ${qrToken}`}</Text>}
      <SmallButtons
        variant="outline"
        buttons={[
          { label: 'Share PDF', onPress: sharePdf },
          !!qrToken && { label: 'Verify QR', disabled: desk.isBusy, onPress: () => check(qrToken) },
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

async function verify(token: string) {
  const { verified, valid, centerName } = fieldsOf(await radiologyStaffApi.verifyQr(token));
  return { isAuthentic: verified === true || valid === true, centerName: text(centerName) ?? 'Verified' };
}

async function shareCertificate(resultId: string, certificate: RadiologyReportCertificate): Promise<unknown> {
  const { pdfBase64, verificationUrl = '', pdfUrl: url = verificationUrl } = certificate;
  if (!pdfBase64) return url && share({ message: `Quenmara Radiology Report: ${url}`, url });
  return shareFile({
    name: `radiology-report-${encodeURIComponent(resultId)}.pdf`,
    type: 'application/pdf',
    base64: pdfBase64,
    title: `Quenmara Radiology Report (${verificationUrl})`,
  });
}
