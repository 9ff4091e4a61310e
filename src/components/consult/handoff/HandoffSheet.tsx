import type { ReactNode } from 'react';

import { commaList } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { StagedRadiologyReferral } from '../imaging/radiologyOrder';
import { safetyFault } from '../imaging/safety';
import { type Partners, takesDirect, usePartners } from '../prescribing/partners';
import {
  completeConsultation,
  COMPLETION_FAILED,
  type FinalWords,
  FOLLOW_UP_TIMEFRAMES,
  type HandoffChoices,
  type PharmacyChoice,
  referralPart,
  USUAL_TIMEFRAME,
} from './handoff';
import type { HandoffResult } from './handoffResult';
import { ImagingHandoff } from './ImagingHandoff';
import { type ImagingChoice, imagingOfStaged, NO_IMAGING, studyLinesOf } from './imagingPart';
import { LabHandoff } from './LabHandoff';
import { PharmacyHandoff } from './PharmacyHandoff';
import { NO_REFERRAL, ReferralHandoff } from './ReferralHandoff';

interface HandoffSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  patientId?: string;
  hasPrescription: boolean;
  hasLabOrders?: boolean;
  /** Diagnosis and note, over the record as it is by then. */
  finalWords: () => Promise<FinalWords>;
  /** There is a prescription, but not yet where it was sent: that is left alone. */
  isRoutingUnknown?: boolean;
  /** Beside the texts that go along: what a colleague has changed under them. */
  news?: string[];
  /** Those of the consultation's prescription. */
  defaultRoutingChannel?: string;
  defaultPharmacyId?: string;
  stagedRadiologyOrder?: StagedRadiologyReferral | null;
  /** The owner closes the sheet. */
  onCompleted: (result: HandoffResult) => void;
  /** Reads the consultation again: after no answer it tells whether that has ended. */
  refresh?: () => unknown;
}

/** Ends a consultation and, in the same step, hands the patient on. */
export function HandoffSheet(props: HandoffSheetProps) {
  const { visible, consultationId, patientId } = props;
  const partners = usePartners(consultationId, patientId, visible);
  return visible && <Handoff key={`${consultationId} ${patientId}`} {...props} partners={partners} />;
}

type Part = keyof HandoffChoices;

type Switched = Partial<Record<Part, boolean>>;

const NOTHING_TYPED = {
  routed: {} as PharmacyChoice,
  tests: undefined as string | undefined,
  /** With the staged order that it was typed over, if any: the next one begins anew. */
  imaging: undefined as { staged: string; choice: ImagingChoice } | undefined,
  referral: NO_REFERRAL,
  timeframe: USUAL_TIMEFRAME,
  switched: {} as Switched,
};

function Handoff(props: HandoffSheetProps & { partners: Partners }) {
  const { onClose, consultationId, hasPrescription, hasLabOrders = false, partners, onCompleted } = props;
  const { isRoutingUnknown = false, news = [] } = props;
  const staged = props.stagedRadiologyOrder;
  // Only what the clinician has changed: orders and partners that are loaded late still decide the rest.
  const [typed, type, sendTyped] = useSheetDraft(`handoff ${consultationId}`, NOTHING_TYPED);
  const { routed, tests, referral, timeframe } = typed;
  const change = (changed: Partial<typeof typed>) => type((now) => ({ ...now, ...changed }));
  /** A part that is being written stays open, also while its field is blank. */
  const edit = (part: Part, changed: Partial<typeof typed>) =>
    change({ ...changed, switched: { ...typed.switched, [part]: true } });
  const ofStaged = JSON.stringify(staged ?? null);
  const imagingAtFirst = staged ? imagingOfStaged(staged) : NO_IMAGING;
  const imaging = typed.imaging?.staged === ofStaged ? typed.imaging.choice : imagingAtFirst;
  const { run, busy } = useAction();
  const isLocked = busy();

  const testNames = commaList(tests ?? '');
  const on: Switched = {
    pharmacy: hasPrescription && !isRoutingUnknown,
    lab: hasLabOrders || testNames.length > 0,
    radiology: studyLinesOf(imaging).length > 0,
    ...typed.switched,
  };
  // A null is a choice taken back, and stands.
  const channel = routed.channel === undefined ? props.defaultRoutingChannel : routed.channel;
  const usualPharmacy = props.defaultPharmacyId || preferredFor(channel, partners);
  const pharmacyId = routed.pharmacyId === undefined ? usualPharmacy : routed.pharmacyId;
  const choices: HandoffChoices = {
    pharmacy: on.pharmacy && { channel, pharmacyId },
    lab: on.lab && { testNames },
    radiology: on.radiology && imaging,
    referral: on.referral && referral,
    followUp: on.followUp && { timeframe },
  };
  const option = (part: Part) => ({
    isOn: !!on[part],
    onChange: (isOn: boolean) => change({ switched: { ...typed.switched, [part]: isOn } }),
  });

  const complete = () => {
    const send = async () => completeConsultation(consultationId, await props.finalWords(), choices);
    void run('complete', () => sendTyped(send), {
      check: () => handoffFault(choices, hasLabOrders),
      ok: 'Consultation completed',
      fail: COMPLETION_FAILED,
      refresh: props.refresh,
      then: onCompleted,
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Complete consultation" locked={isLocked}>
      <Stack>
        <Caption text="Hand this patient off in one step. Routing honours the patient's saved pharmacy/lab — otherwise they choose." />
        {news.map((text) => (
          <Notice key={text} tone="warning" text={text} />
        ))}
        <Option
          icon="℞"
          title="Send to pharmacy"
          note={
            isRoutingUnknown
              ? 'The prescription stays where it was sent: its route is not loaded'
              : hasPrescription
                ? 'Route this prescription to a pharmacy'
                : 'No prescription yet — create one in Orders first'
          }
          {...option('pharmacy')}
        >
          <PharmacyHandoff
            choice={{ channel, pharmacyId }}
            partners={partners.options}
            onChange={(chosen) => change({ routed: { ...routed, ...chosen } })}
          />
        </Option>
        <Option
          icon="🔬"
          title="Send to lab"
          note={hasLabOrders ? 'Route existing lab order(s) to a laboratory' : 'Create a lab order and route it'}
          {...option('lab')}
        >
          <LabHandoff hasOrders={hasLabOrders} tests={tests} onChange={(text) => edit('lab', { tests: text })} />
        </Option>
        <Option
          icon="🩻"
          title="Send to radiology"
          note="Create an imaging order and route it"
          {...option('radiology')}
        >
          <ImagingHandoff
            choice={imaging}
            onChange={(choice) => edit('radiology', { imaging: { staged: ofStaged, choice } })}
          />
        </Option>
        <Option
          icon="➡️"
          title="Refer to Network"
          note="Refer to a specialty hospital, clinic, diagnostic lab, or pharmacy"
          {...option('referral')}
        >
          <ReferralHandoff form={referral} onChange={(form) => edit('referral', { referral: form })} />
        </Option>
        <Option
          icon="📅"
          title="Schedule follow-up"
          note="Front desk books it from your timeframe"
          {...option('followUp')}
        >
          <Choices<string>
            label="Timeframe"
            hideLabel
            options={FOLLOW_UP_TIMEFRAMES}
            value={timeframe}
            onChange={(chosen) => change({ timeframe: chosen })}
          />
        </Option>
        <Button
          label={Object.values(on).some(Boolean) ? 'Complete & hand off' : 'Complete & end'}
          size="lg"
          loading={busy()}
          onPress={complete}
        />
      </Stack>
    </Sheet>
  );
}

/** The patient's own pharmacy, unless the channel would hide it from the list and send to it all the same. */
function preferredFor(channel: string | null | undefined, { preferred }: Partners): string | undefined {
  const fits = preferred && (channel !== 'direct_to_pharmacy' || takesDirect(preferred));
  return fits ? preferred.facilityId : undefined;
}

/** A completion can't be taken back, so a part that would be left out of it for want of something stops it. */
function handoffFault({ pharmacy, lab, radiology, referral }: HandoffChoices, hasLabOrders: boolean) {
  if (pharmacy && pharmacy.channel === 'direct_to_pharmacy' && !pharmacy.pharmacyId) {
    return 'Select an A2-eligible partner pharmacy for Direct-to-Pharmacy routing';
  }
  if (lab && !hasLabOrders && !lab.testNames.length) {
    return 'Enter at least one lab test or order labs in the Orders tab first';
  }
  if (radiology && !studyLinesOf(radiology).length) {
    return 'Enter at least one imaging study, or switch off Send to radiology';
  }
  if (referral && !referralPart(referral)) return 'Give the referral a specialty, a reason or a facility';
  // Without contrast the two values aren't on show, and hold nobody up.
  return radiology && radiology.safety.contrastRequired && safetyFault(radiology.safety, { signed: true });
}

interface OptionProps {
  icon: string;
  title: string;
  note: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
  /** Its settings, on show while it is on. */
  children: ReactNode;
}

const Option = ({ icon, children, ...row }: OptionProps) => (
  <Card elevation="none" padding={12} gap="md" tone={row.isOn ? 'primary' : undefined}>
    <Row gap="md">
      <Text variant="heading" aria-hidden>
        {icon}
      </Text>
      <Stack grow>
        <SwitchRow {...row} />
      </Stack>
    </Row>
    {row.isOn && children}
  </Card>
);
