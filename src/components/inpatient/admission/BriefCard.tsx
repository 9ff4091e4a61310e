/*
 * Shows the ward round brief, or a hint while there is none, with one button that asks for it. The
 * brief and the fetching state come from useWardRoundBrief by way of the parent, so the card keeps
 * nothing itself. Adopting hands the displayed brief back to the parent, which writes it into the
 * note.
 */
import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { Text } from '@/ui/Text';

import type { Briefing, WardRoundBrief } from './brief';

interface BriefCardProps {
  briefing: Briefing;
  /** Left out where no note can be written. */
  onAdopt?: (brief: WardRoundBrief) => void;
}

/**
 * Fetching takes precedence in the button's label, and an earlier brief stays readable meanwhile.
 * Missing texts arrive as empty strings, which is why the fallbacks use || and not ??.
 */
export const BriefCard = ({ briefing: { brief, isFetching, fetchAiBrief }, onAdopt }: BriefCardProps) => (
  <Card gap="sm">
    <CardHead isHeading title={dots('✨ AI Ward Round Brief', brief?.dayOfAdmission && `Day ${brief.dayOfAdmission}`)}>
      <Button
        label={isFetching ? 'Updating…' : brief ? '🔄 Refresh' : '✨ Generate'}
        variant="ghost"
        size="sm"
        fullWidth={false}
        loading={isFetching}
        onPress={fetchAiBrief}
      />
    </CardHead>
    {brief ? (
      <>
        <AgeCaption of="Made" since={brief.madeAt} />
        <Text strong>{brief.patientSummary || 'Patient in ward care.'}</Text>
        <Text>Vitals Trend: {brief.vitalsTrend || '—'}</Text>
        {!!brief.suggestedAssessment && <Text>Assessment: {brief.suggestedAssessment}</Text>}
        {!!brief.suggestedPlan && <Text>Suggested Plan: {brief.suggestedPlan}</Text>}
        {brief.alerts.length > 0 && <Notice tone="danger" text={`⚠️ Clinical Alerts: ${brief.alerts.join('; ')}`} />}
        {onAdopt && <Button label="📋 Adopt Brief into Rounding Note" size="sm" onPress={() => onAdopt(brief)} />}
      </>
    ) : (
      <Caption text="Tap Generate to synthesize patient trajectory, recent vitals, active medications, and clinical recommendations." />
    )}
  </Card>
);
