import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, text } from '@/core/base/readers';
import { shareFile } from '@/platform/share';
import { share } from '@/ui/share';

export type RadiologyReportCertificate = Partial<
  Record<'pdfBase64' | 'pdfUrl' | 'verificationUrl' | 'qrToken', string>
>;

export async function loadCertificate(resultId: string): Promise<RadiologyReportCertificate> {
  const { pdfBase64, pdfUrl, verificationUrl, qrToken } = fieldsOf(await radiologyStaffApi.getResultPdf(resultId));
  const certificate = {
    pdfBase64: text(pdfBase64),
    pdfUrl: text(pdfUrl),
    verificationUrl: text(verificationUrl),
    qrToken: text(qrToken),
  };
  if (!Object.values(certificate).some(Boolean)) {
    throw new Error('The server sent an empty certificate. Try again in a moment.');
  }
  return certificate;
}

export type RadiologyQrVerification = Awaited<ReturnType<typeof verifyQr>>;

export async function verifyQr(token: string) {
  const { verified, valid, centerName } = fieldsOf(await radiologyStaffApi.verifyQr(token));
  return { isAuthentic: verified === true || valid === true, centerName: text(centerName) ?? 'Verified' };
}

export async function shareCertificate(resultId: string, certificate: RadiologyReportCertificate): Promise<unknown> {
  const { pdfBase64, verificationUrl = '', pdfUrl: url = verificationUrl } = certificate;
  if (!pdfBase64) return url && share({ message: `Quenmara Radiology Report: ${url}`, url });
  return shareFile({
    name: `radiology-report-${encodeURIComponent(resultId)}.pdf`,
    type: 'application/pdf',
    base64: pdfBase64,
    title: `Quenmara Radiology Report (${verificationUrl})`,
  });
}
