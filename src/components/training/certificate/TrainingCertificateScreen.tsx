import { certificateVerifyUrl } from '@/components/shell/access/training';
import { academyApi } from '@/core/api/endpoints/academy';
import { fieldsOf, text } from '@/core/base/readers';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { CERTIFICATE_FALLBACK_TEXT, TRAINING_NAME, trainingStatusLabel } from '@/core/rules/training/academy';
import { formatDate } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Notice } from '@/ui/Notice';
import { QrCode } from '@/ui/QrCode';
import { Screen } from '@/ui/screens/Screen';
import { share } from '@/ui/share';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { openSafeLink } from '../links';
import { TrainingRead } from '../TrainingRead';

type Certificate = ReturnType<typeof readCertificate>;

const WORDS = {
  title: 'This certificate did not load',
  fail: 'We could not load this certificate. Check your connection and try again.',
  savedCopy: 'Showing the copy saved on this phone. Its status may have changed.',
};

/** A certificate of completion, and the ways for anybody to check it. */
export function TrainingCertificateScreen() {
  const certificateId = text(useRouteParams().certificateId) ?? '';
  const read = useCachedQuery(
    `pro.academy.certificate.${encodeURIComponent(certificateId)}`,
    async () => readCertificate(await academyApi.certificate(certificateId)),
    { ttlMs: 300_000, enabled: !!certificateId },
  );
  return (
    <Screen
      scroll
      gap="base"
      title="Certificate"
      subtitle={TRAINING_NAME}
      back="/training"
      refreshing={read.isRefreshing}
      onRefresh={read.refresh}
    >
      <TrainingRead of={read} words={WORDS} skeletons={2}>
        {(certificate) => <CertificateView certificate={certificate} />}
      </TrainingRead>
    </Screen>
  );
}

function CertificateView({ certificate }: { certificate: Certificate }) {
  const { status, wording } = certificate;
  const address = certificateVerifyUrl(certificate);
  return (
    <>
      {status !== 'valid' && (
        <Notice tone="danger" text={`This certificate is ${trainingStatusLabel(status).toLowerCase()}.`} />
      )}
      <Columns>
        <Column>
          <Diploma {...certificate} />
        </Column>
        {!!address && (
          <Column>
            <CheckCard address={address} />
          </Column>
        )}
      </Columns>
      <Caption text={wording} />
    </>
  );
}

function readCertificate(answer: unknown) {
  const certificate = fieldsOf(answer);
  const certificateId = text(certificate.certificateId);
  if (!certificateId) throw new Error(WORDS.fail);
  return {
    certificateId,
    status: text(certificate.status) ?? 'unconfirmed',
    learner: text(certificate.learnerDisplayName) ?? '—',
    course: text(certificate.courseTitle) ?? '—',
    issued: formatDate(certificate.issuedAt) || '—',
    validUntil: formatDate(certificate.expiresAt) || '—',
    wording: text(certificate.text) ?? CERTIFICATE_FALLBACK_TEXT,
  };
}

const Diploma = ({ certificateId, learner, course, issued, validUntil }: Certificate) => (
  <Card tone="primary">
    <Stack align="center" gap="sm" top="sm" bottom="sm">
      <Text variant="label" tone="primary">
        {TRAINING_NAME}
      </Text>
      <Caption text="Internal training certificate" />
      <Text variant="title" center>
        Certificate of completion
      </Text>
      <Text muted>This is to confirm that</Text>
      <Text variant="heading" center>
        {learner}
      </Text>
      <Text muted center>
        completed the Quenmara Training course
      </Text>
      <Text variant="heading" center>
        {course}
      </Text>
      <Caption text={`Issued: ${issued}`} />
      <Caption text={`Valid until: ${validUntil}`} />
      <Text variant="caption" center selectable>
        Certificate number: {certificateId}
      </Text>
    </Stack>
  </Card>
);

const CheckCard = ({ address }: { address: string }) => (
  <Card title="Check this certificate" gap="md">
    <QrCode value={address} size={160} label="QR code of the certificate's check page" />
    <Text variant="caption" center selectable>
      {address}
    </Text>
    <SmallButtons
      variant="outline"
      buttons={[
        { label: 'Open the check page', onPress: () => openSafeLink(address) },
        {
          label: 'Share the link',
          onPress: () => share({ message: `Check my Quenmara Training certificate: ${address}` }).catch(() => {}),
        },
      ]}
    />
  </Card>
);
