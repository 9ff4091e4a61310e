import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { radImagingApi } from '@/core/api/endpoints/scanImages';
import { useLoad } from '@/core/data/useLoad';
import { titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Field } from '@/ui/fields/Field';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { StatusBadge } from '@/ui/StatusBadge';

import { asRead } from './asRead';
import { CriticalityBadge } from './CriticalityBadge';
import { ImageStrip } from './ImageStrip';
import { type RadiologyResult, readRadiologyImages } from './radiologyResult';

interface ReviewSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  result: RadiologyResult | null | undefined;
  /** The consultation is over. */
  isDone?: boolean;
  /** The server has taken it, with this note. */
  onAcknowledged?: (resultId: string, note?: string) => void;
  refresh?: () => unknown;
}

/** The ordering doctor reads a report, opens its images and says what they make of it. */
export function RadiologyResultReviewSheet({ result, ...sheet }: ReviewSheetProps) {
  return (
    sheet.visible && !!result && <Review key={`${sheet.consultationId}:${result.id}`} {...sheet} result={result} />
  );
}

function Review(props: ReviewSheetProps & { result: RadiologyResult }) {
  const { onClose, consultationId, result, isDone = false, onAcknowledged, refresh } = props;
  const { changed, bind, reset } = useRecordFields({ note: result.providerComment ?? '' }, `report ${result.id}`);
  const [needsPrescription, setNeedsPrescription] = useState(false);
  const { run, busy } = useAction();

  const handleAcknowledge = async () => {
    // Only what was typed here: else a colleague's interpretation would be replaced.
    const written = changed.note?.trim() || undefined;
    const send = async () => {
      await consultationsApi.acknowledgeResult(consultationId, {
        resultId: result.id,
        resultType: 'radiology',
        note: written,
        latePrescribe: (isDone && needsPrescription) || undefined,
      });
      reset();
      onAcknowledged?.(result.id, written);
    };
    const isAcknowledged = await run('acknowledge', send, {
      check: () => !(consultationId && result.id) && 'Missing consultation or radiology result reference',
      step: asRead(consultationId, result, !!written),
      ok: 'Radiology report acknowledged',
      fail: 'Could not acknowledge radiology report',
      buzz: 'success',
      refresh,
    });
    if (isAcknowledged) onClose();
  };

  return (
    <ConfirmSheet
      visible
      title="Review Radiology Report & Images"
      verb={result.acknowledgedAt ? 'Update Clinical Note & Acknowledge' : 'Acknowledge Radiology Result'}
      cancel="Close"
      busy={busy()}
      onConfirm={() => void handleAcknowledge()}
      onClose={onClose}
    >
      <Head result={result} />
      <Images result={result} />
      <Passage label="Findings" text={result.findings} />
      <Passage label="Impression" text={result.impression} />
      <Passage label="Radiologist Recommendation" text={result.recommendation} />
      {!!result.acknowledgedAt && (
        <Notice tone="success" text={`✓ Already acknowledged on ${result.acknowledgedAt.slice(0, 10)}`} />
      )}
      <Input
        label="Provider Clinical Interpretation / Note"
        placeholder="Document clinical correlation and patient follow-up plan..."
        multiline
        editable={!busy()}
        {...bind('note')}
      />
      {isDone && (
        <SwitchRow
          title="Trigger Late Rx / Follow-Up Action"
          note="Flag that post-visit prescribing is needed based on this scan."
          isOn={needsPrescription}
          onChange={setNeedsPrescription}
        />
      )}
    </ConfirmSheet>
  );
}

function Head({ result }: { result: RadiologyResult }) {
  const { title, status, modality, accessionNumber, standardizedScore } = result;
  return (
    <Card elevation="none" gap="sm">
      <CardHead title={title}>
        <StatusBadge status={status} label={titleCase(status)} />
      </CardHead>
      <Row wrap>
        {!!modality && <StatusBadge label={modality} tone="neutral" />}
        {!!accessionNumber && <StatusBadge label={`Acc: ${accessionNumber}`} tone="warning" />}
        {!!standardizedScore && <StatusBadge label={standardizedScore} tone="neutral" />}
        <CriticalityBadge result={result} />
      </Row>
    </Card>
  );
}

/** The links that came with the report may have expired, so they are asked for again; they serve until then. */
function Images({ result }: { result: RadiologyResult }) {
  const renew = async () => readRadiologyImages(await radImagingApi.getImages(result.id));
  const renewed = useLoad(result.id || null, renew, { on: 'open' });
  const images = renewed.data?.length ? renewed.data : result.images;
  return (
    <Section title={`Diagnostic Images (${renewed.loading ? 'refreshing signed links…' : images.length})`}>
      {images.length ? (
        <ImageStrip images={images} />
      ) : (
        <Card elevation="none">
          <Caption text="No DICOM / study image attachments uploaded for this report." />
        </Card>
      )}
    </Section>
  );
}

const Passage = ({ label, text }: { label: string; text?: string }) =>
  !!text && (
    <Card elevation="none">
      <Field label={label} value={text} />
    </Card>
  );
