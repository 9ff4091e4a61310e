import { type ReactNode, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Scroller } from '@/ui/screens/Scroller';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import { pocText, pocTone } from '../bedside/pointOfCare';
import type { Workspace } from '../workspace/useWorkspace';
import { type ConsultClinicalContext, resolveConsultClinicalContext } from './consultContext';
import { ageOf } from './signs';

const SHORT_WINDOW = 820;

interface PinnedProps {
  workspace: Workspace;
  keyboardVisible: boolean;
}

/** What a clinician must not lose sight of, above every tab. */
export function PinnedClinicalContextHeader({ workspace, keyboardVisible }: PinnedProps) {
  const { consult, clinician, brief, isBriefRead, summary, context, signs, pocTests, orderRapidTests } = workspace;
  const { height, fontScale } = useWindowDimensions();
  const [isExpanded, toggle] = useFolding(height < SHORT_WINDOW, keyboardVisible);
  const pinned = resolveConsultClinicalContext({
    consult: consult.raw,
    brief,
    vitalEntries: signs,
    pocTests,
    ehrAllergies: context.ehrAllergies,
    mergedMissingDomains: context.mergedMissingDomains,
  });
  const [allergy] = pinned.allergies;
  const more = pinned.allergies.length - 1;
  const warning = allergy && `⚠️ ${allergy}${more > 0 ? ` +${more} more` : ''}`;
  const line = dots(activeSections(pinned), percentOf(pinned), !isExpanded && warning);
  return (
    <Card padding={10} elevation="none" gap="sm">
      <Row>
        <Stack grow>
          <PressScale
            aria-label="Toggle pinned clinical context header"
            aria-expanded={isExpanded}
            accessibilityHint={line}
            hitSlop={6}
            onPress={toggle}
          >
            <Row>
              <Stack gap="none" grow>
                <Text variant="label">📌 R2 Clinical Context</Text>
                <Text variant="caption" muted tone={!isExpanded && allergy ? 'danger' : undefined}>
                  {line}
                </Text>
              </Stack>
              <Text muted aria-hidden>
                {isExpanded ? '▾' : '▸'}
              </Text>
            </Row>
          </PressScale>
        </Stack>
        {clinician.canOrder && !consult.isDone && (
          <Button label="⚡ POCT" variant="outline" size="sm" fullWidth={false} onPress={orderRapidTests} />
        )}
      </Row>
      {isExpanded && (
        // However much it holds, the tabs below keep most of the screen.
        <Scroller maxHeight={(height * 0.3) / fontScale}>
          <Details pinned={pinned} isAllRead={!!summary && isBriefRead} />
        </Scroller>
      )}
    </Card>
  );
}

/** It folds by itself when room gets scarce, and never opens by itself. */
function useFolding(isShort: boolean, isKeyboardUp: boolean) {
  const [held, hold] = useState({ isShort, isKeyboardUp, isExpanded: !isShort && !isKeyboardUp });
  if (held.isShort !== isShort || held.isKeyboardUp !== isKeyboardUp) {
    hold({ isShort, isKeyboardUp, isExpanded: held.isExpanded && !isShort && !isKeyboardUp });
  }
  return [held.isExpanded, () => hold({ ...held, isExpanded: !held.isExpanded })] as const;
}

function activeSections(pinned: ConsultClinicalContext): string {
  const { staffObservations, anythingElseForDoctor, allergies, vitals, pocTests, historyGaps } = pinned;
  const sections = [staffObservations, anythingElseForDoctor, allergies, vitals, pocTests, historyGaps];
  const count = sections.filter((section) => section?.length).length;
  return count ? `${count} active` : 'Baseline';
}

const percentOf = ({ completenessPercent }: ConsultClinicalContext) =>
  completenessPercent !== undefined && `${completenessPercent}% Hx`;

function Details({ pinned, isAllRead }: { pinned: ConsultClinicalContext; isAllRead: boolean }) {
  const { allergies, vitals, pocTests, staffObservations, anythingElseForDoctor, historyGaps } = pinned;
  const now = useNow(60_000);
  return (
    <Stack gap="xs">
      <Line label="⚠️ Allergies:" tone={allergies.length ? 'danger' : undefined}>
        <Badges texts={allergies.slice(0, 4)} tone="danger" />
        {allergies.length > 4 && <Caption text={`+${allergies.length - 4} more`} />}
        {/* Record and brief hold the allergies: without either, "none" would be a guess. */}
        {!allergies.length && <Caption text={isAllRead ? 'None reported' : 'Not loaded'} />}
      </Line>
      <Line label="🔬 Vitals & POCT:">
        <Badges texts={vitals.map((sign) => dots(`${sign.label} ${sign.value}`, ageOf(sign, now)))} tone="info" />
        {pocTests.map((test, place) => (
          <StatusBadge key={place} label={pocText(test)} tone={pocTone(test)} dot={false} />
        ))}
        {!vitals.length && !pocTests.length && <Caption text="No vitals or POCT recorded yet" />}
      </Line>
      <Line label="🩺 Staff Obs:">
        <Remark text={staffObservations} instead="No attendant observations recorded yet" />
      </Line>
      <Line label="💬 Patient Note:">
        <Remark text={anythingElseForDoctor} instead="No additional closing note from patient" />
      </Line>
      {historyGaps.length ? (
        <Line label="⚠️ History Gaps:" tone="warning">
          <Badges texts={historyGaps.slice(0, 3)} tone="warning" />
          {historyGaps.length > 3 && <Caption text={`+${historyGaps.length - 3} more`} />}
        </Line>
      ) : (
        <Line label="✓ History:" tone="success">
          <Caption text={pinned.intakeComplete ? 'Core history domains captured' : 'Intake history pending'} />
        </Line>
      )}
    </Stack>
  );
}

const Line = ({ label, tone, children }: { label: string; tone?: Tone; children: ReactNode }) => (
  <Row wrap gap="xs">
    <Text variant="caption" strong muted tone={tone}>
      {label}
    </Text>
    {children}
  </Row>
);

/** Not `Marks`, which take a row of their own: these go on in the line of their label. */
const Badges = ({ texts, tone }: { texts: string[]; tone: Tone }) =>
  texts.map((text, place) => <StatusBadge key={place} label={text} tone={tone} dot={false} />);

const Remark = ({ text, instead }: { text?: string; instead: string }) => (
  <Text variant="caption" muted={!text} numberOfLines={2}>
    {text ?? instead}
  </Text>
);
