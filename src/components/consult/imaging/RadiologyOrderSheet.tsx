import { radiologyStaffApi, type RadiologyStudyLine } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { type LoadResult, useLoad } from '@/core/data/useLoad';
import { recordsOf } from '@/core/rules/answers';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices, SeveralChoices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useSheetDraft } from '@/ui/sending/useDraft';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { toast } from '@/ui/toast';

import { useLoadOnShow } from '../useLoadOnShow';
import {
  combined,
  IMAGING_PRIORITIES,
  type ImagingPriority,
  loadCenters,
  loadStudyLines,
  type RadiologyCenterOption,
  type StagedRadiologyReferral,
} from './radiologyOrder';
import { clinicalSafety, NO_SAFETY_ANSWERS, safetyFault } from './safety';
import { type SafetyLine, SafetyQuestions } from './SafetyQuestions';

export interface RadiologyOrderSheetProps {
  visible: boolean;
  onClose: () => void;
  patientId?: string;
  patientName?: string;
  consultationId?: string;
  /** The consultation's facility: the first centre, and the one that counts as its own. */
  facilityId?: string;
  doctorId?: string;
  doctorName?: string;
  /** The server's answer. */
  onCreated?: (order: unknown) => void;
  refresh?: () => unknown;
  /** Takes an order for another centre; without it every order is created at once. */
  onStageForHandoff?: (order: StagedRadiologyReferral) => void;
  /** As the server sent it, with the orders so far; nothing while it has not been loaded. */
  patientSummary?: unknown;
  /** One that is staged already, and how it is sent or dropped: only one centre's can travel with the handoff. */
  staged?: StagedRadiologyReferral;
  onSettleStaged?: () => void;
}

const SAFETY_LINES: SafetyLine[] = [
  ['contrastRequired', 'Contrast media required'],
  ['pregnancyChecked', 'LMP / pregnancy status checked'],
  ['lmpDate'],
  ['pregnancyPossible', 'Pregnancy possible'],
  ['contrastAllergyChecked', 'Contrast allergy screened'],
  ['contrastAllergy', 'Prior contrast allergy'],
  ['contrastAllergyDetails', 'Contrast Allergy Details (optional)'],
  ['renalImpairment', 'Renal impairment / eGFR < 45'],
  ['kidneys'],
  ['metallicImplants', 'Metallic implants / pacemaker'],
  ['consentObtained', 'Informed consent obtained'],
];

export function RadiologyOrderSheet(props: RadiologyOrderSheetProps) {
  const { visible, consultationId, patientId, facilityId } = props;
  const centers = useLoadOnShow(facilityId ?? '', visible, loadCenters);
  return visible && <Order key={[consultationId, patientId, facilityId].join(':')} {...props} centers={centers} />;
}

const BLANK = {
  chosenCenter: undefined as string | undefined,
  selected: [] as string[],
  priority: 'routine' as ImagingPriority,
  safety: NO_SAFETY_ANSWERS,
  customName: '',
  modality: 'X-Ray',
  indication: '',
};

type Written = typeof BLANK;

function Order(props: RadiologyOrderSheetProps & { centers: LoadResult<RadiologyCenterOption[]> }) {
  const { onClose, patientId, patientName, consultationId, facilityId, doctorId, doctorName, onCreated, refresh } =
    props;
  const centers = props.centers.data ?? [];
  const { radiologyOrders } = fieldsOf(props.patientSummary);
  const indications = radiologyOrders ? recordsOf(radiologyOrders).map((one) => one.clinicalIndication) : undefined;
  // An order for nobody in particular is gone with its sheet.
  const patient = consultationId || patientId;
  const [written, write, sendWritten] = useSheetDraft<Written>(
    patient ? `imaging order ${patient}` : undefined,
    BLANK,
    ({ indication }) => timesIn(indications, indication),
  );
  const { chosenCenter, selected, priority, safety, ...fields } = written;
  const change = (changed: Partial<Written>) => write((now) => ({ ...now, ...changed }));
  const bind = (name: keyof typeof fields) => ({
    value: fields[name],
    onChangeText: (text: string) => change({ [name]: text }),
  });
  const centerId = (chosenCenter ?? (facilityId || centers[0]?.facilityId) ?? '').trim();
  const catalogue = useLoad(centerId || null, () => loadStudyLines(centerId), { on: 'open' });
  const offered = catalogue.data ?? [];
  const { run, busy } = useAction();

  const stage = facilityId && centerId && centerId !== facilityId ? props.onStageForHandoff : undefined;
  const name = fields.customName.trim();
  const custom = name ? [{ name, studyName: name, modality: fields.modality.trim() || undefined }] : [];
  const order = {
    studies: [...offered.filter((study) => selected.includes(keyOf(study))), ...custom],
    priority,
    clinicalIndication: fields.indication.trim(),
    contrastRequired: safety.contrastRequired,
    clinicalSafety: clinicalSafety(safety),
  };

  const check = () => {
    if (!centerId) return 'Select a radiology center';
    if (!order.studies.length) return 'Select at least one imaging study or enter a custom study';
    return order.clinicalIndication ? safetyFault(safety) : 'Enter the clinical indication / provisional diagnosis';
  };

  const stageOrder = () => {
    const fault = check();
    if (fault) return toast.error(fault);
    const { staged, onSettleStaged } = props;
    if (staged && (staged.mayBeSent || staged.centerId !== centerId)) return onSettleStaged?.();
    const next = { centerId, centerName: centers.find((center) => center.facilityId === centerId)?.name, ...order };
    stage?.(staged ? combined(staged, next) : next);
    write(BLANK);
    haptic.success();
    toast.success('External radiology referral staged for Handoff');
    onClose();
  };

  const createOrder = async () => {
    const referringDoctor = doctorId || doctorName ? { doctorId, name: doctorName || 'Referring Doctor' } : undefined;
    const request = { patientId, patientName, consultationId, ...order, referringDoctor };
    const isCreated = await run('order', () => sendWritten(() => radiologyStaffApi.createOrder(centerId, request)), {
      check,
      ok: 'Radiology order created',
      fail: 'Could not submit radiology order',
      buzz: 'success',
      refresh,
      then: (answer) => onCreated?.({ ...order, ...fieldsOf(answer) }),
    });
    if (isCreated) onClose();
  };

  return (
    <ConfirmSheet
      visible
      title="Order Radiology / Imaging"
      verb={stage ? 'Stage Radiology Referral for Handoff' : 'Submit Radiology Order'}
      busy={busy()}
      onConfirm={stage ? stageOrder : () => void createOrder()}
      onClose={onClose}
    >
      <Section title={whileLoading('Radiology Center', props.centers)}>
        {centers.length ? (
          <Choices
            label="Radiology Center"
            hideLabel
            options={centers.map((center) => ({ value: center.facilityId, label: center.name }))}
            value={centerId}
            onChange={(id: string) => change({ chosenCenter: id })}
          />
        ) : (
          <Input
            label="Radiology Center Facility ID"
            placeholder="Enter radiology center ID"
            autoCapitalize="none"
            value={chosenCenter ?? centerId}
            onChangeText={(id) => change({ chosenCenter: id })}
          />
        )}
      </Section>
      <Section title={whileLoading('Catalog Studies', catalogue)}>
        {offered.length > 0 && (
          <SeveralChoices
            label="Catalog Studies"
            hideLabel
            options={offered.map(studyChoice)}
            value={selected}
            onChange={(chosen) => change({ selected: chosen })}
          />
        )}
        {!offered.length && !catalogue.loading && (
          <Caption
            text={
              catalogue.error
                ? 'The catalog could not be read — enter custom study below.'
                : 'No catalog studies returned for this center — enter custom study below.'
            }
          />
        )}
      </Section>
      <Row equal={180}>
        <Input label="Custom Study Name" placeholder="e.g. Chest X-Ray PA/Lat" {...bind('customName')} />
        <Input label="Modality" placeholder="X-Ray / CT / US" {...bind('modality')} />
      </Row>
      <Choices<ImagingPriority>
        label="Priority"
        options={IMAGING_PRIORITIES}
        value={priority}
        onChange={(chosen) => change({ priority: chosen })}
      />
      <Input
        label="Clinical Indication / Rule Out"
        placeholder="Symptoms, provisional diagnosis, anatomic side..."
        multiline
        {...bind('indication')}
      />
      <Card title="Clinical Safety Screening" elevation="none" gap="xs">
        <SafetyQuestions lines={SAFETY_LINES} answers={safety} onChange={(answers) => change({ safety: answers })} />
      </Card>
    </ConfirmSheet>
  );
}

const whileLoading = (title: string, { loading }: { loading: boolean }) => (loading ? `${title} (loading…)` : title);

const keyOf = ({ studyId, name }: RadiologyStudyLine) => studyId ?? name;

const studyChoice = (study: RadiologyStudyLine) => ({
  value: keyOf(study),
  label: study.modality ? `${study.name} (${study.modality})` : study.name,
});
