import { formatCareSettingLabel } from '@/core/rules/clinical/careSetting';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { TriageBadge } from '@/ui/TriageBadge';

import { bandOfRow } from '../queueRow';
import { AddToNoteChip } from './AddToNoteChip';
import { DifferentialsCard, PlanCard } from './AdviceCards';
import { adoptAllText, type AppendToNote } from './briefNote';
import { ClinicalCard } from './ClinicalCard';
import { openHistoryOf } from './domains';
import type { BriefDemographics, BriefTriage, IntakeBrief } from './intakeBrief';

interface BriefViewProps {
  brief: IntakeBrief;
  onAppendToNote?: AppendToNote;
  onSetDiagnosis?: (name: string) => void;
  onAdoptAll?: (note: string, leadingDifferential?: string) => void;
  /** Each of these hides what its host shows already; a note adopted from the brief still holds it. */
  hideHeaderDemographics?: boolean;
  hideCareSettingPill?: boolean;
  hideVitals?: boolean;
  hideTriageBadge?: boolean;
}

/** What the intake found, for reading; with callbacks, also the quickest way to write the note. */
export function BriefView({ brief, onAppendToNote, onSetDiagnosis, onAdoptAll, ...hidden }: BriefViewProps) {
  if (!brief.hasContent) {
    return (
      <Card title="No AI intake brief available" elevation="none" gap="xs">
        <Caption text="Intake may still be in progress or was not completed for this visit." />
      </Card>
    );
  }
  const { careSettingType, careSettingLabel, demographics, triage, differentials, plan } = brief;
  const setting = careSettingLabel ?? (careSettingType && formatCareSettingLabel(careSettingType));
  return (
    <Stack>
      {!!setting && !hidden.hideCareSettingPill && (
        <Row testID="brief-care-setting-pill">
          <StatusBadge label={`📍 Care Setting: ${setting}`} tone="info" dot={false} />
        </Row>
      )}
      {demographics && <Demographics of={demographics} hidesWho={hidden.hideHeaderDemographics} />}
      {onAdoptAll && (
        <Button
          label="✨ Adopt All Brief & Plan to Note"
          variant="secondary"
          size="sm"
          onPress={() => onAdoptAll(adoptAllText(brief), differentials[0]?.name)}
        />
      )}
      <MissingHistory brief={brief} />
      {brief.redFlags.length > 0 && <RedFlags flags={brief.redFlags} onAppend={onAppendToNote} />}
      {triage && <Triage triage={triage} hidesBadge={hidden.hideTriageBadge} />}
      <Identity liveness={brief.integrity?.livenessFlag} consented={brief.consented} />
      <ClinicalCard brief={brief} hidesVitals={hidden.hideVitals} onAppend={onAppendToNote} />
      {differentials.length > 0 && (
        <DifferentialsCard differentials={differentials} onAppend={onAppendToNote} onSetDiagnosis={onSetDiagnosis} />
      )}
      {plan && <PlanCard plan={plan} onAppend={onAppendToNote} />}
    </Stack>
  );
}

function Demographics({ of: patient, hidesWho }: { of: BriefDemographics; hidesWho?: boolean }) {
  const { visitPregnancyStatus, visitLmp, reproductiveBaseline } = patient;
  const { age, sex }: BriefDemographics = hidesWho ? {} : patient;
  if (!age && !sex && !visitPregnancyStatus && !visitLmp && !reproductiveBaseline) return null;
  return (
    <Row testID="brief-demographics-strip" wrap gap="md">
      {!!age && <Text variant="label">Age: {age}</Text>}
      {!!sex && <Text variant="label">Sex: {sex}</Text>}
      {!!visitPregnancyStatus && <Text variant="caption">Pregnancy check: {visitPregnancyStatus}</Text>}
      {!!visitLmp && <Text variant="caption">LMP: {visitLmp}</Text>}
      <Caption text={reproductiveBaseline} />
    </Row>
  );
}

function MissingHistory({ brief }: { brief: IntakeBrief }) {
  const { gaps, missing } = openHistoryOf(brief);
  const open = [...gaps, ...missing.map((label) => ({ label, status: 'Not assessed' }))];
  const percent = brief.completeness?.percent;
  if (!open.length) return null;
  return (
    <Stack testID="brief-missing-history-banner">
      <Card elevation="none" tone="warning" gap="sm">
        <Row between>
          <Text variant="label" tone="warning" grow>
            ⚠️ Missing Clinical History Domains
          </Text>
          {typeof percent === 'number' && <Text variant="caption">{Math.round(percent)}% captured</Text>}
        </Row>
        <Caption
          text={
            brief.isLivePartial
              ? 'Live partial intake brief — confirm or assess the remaining history items below:'
              : 'The patient did not complete all domains or deferred them. Verify directly during consultation:'
          }
        />
        <Marks marks={open.map(({ label, status }) => [`${label} · ${status}`, 'warning'])} />
      </Card>
    </Stack>
  );
}

const RedFlags = ({ flags, onAppend }: { flags: string[]; onAppend?: AppendToNote }) => (
  <Card elevation="none" tone="danger" tinted gap="xs">
    <Row between wrap>
      <Text variant="label" tone="danger" role="heading">
        🚩 Red flags
      </Text>
      {onAppend && <AddToNoteChip onPress={() => onAppend('Red Flags', flags.join('; '))} />}
    </Row>
    <Bullets lines={flags} tone="danger" />
  </Card>
);

function Triage({ triage: { category, esiLevel, reason }, hidesBadge }: { triage: BriefTriage; hidesBadge?: boolean }) {
  if (hidesBadge && !esiLevel && !reason) return null;
  const band = bandOfRow({ triageCategory: category, esiLevel: Number(esiLevel) || undefined });
  return (
    <Row wrap>
      {!hidesBadge && <TriageBadge band={band} />}
      {!!esiLevel && (
        <Text variant="label" muted>
          ESI {esiLevel}
        </Text>
      )}
      <Caption numberOfLines={2} text={reason} />
    </Row>
  );
}

function Identity({ liveness, consented }: { liveness?: string; consented?: boolean }) {
  if (!liveness && !consented) return null;
  return (
    <Row wrap gap="xs">
      {!!liveness && (
        <Text variant="caption" tone={liveness === 'passed' ? 'primary' : 'danger'}>
          {liveness === 'passed' ? '✓ Liveness passed' : '⚠ Liveness suspect — verify identity'}
        </Text>
      )}
      {consented && <Caption text="· Consent for care signed" />}
    </Row>
  );
}
