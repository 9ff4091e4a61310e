import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { type Choice, Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { toast } from '@/ui/toast';

import type { WardRoundBrief } from '../admission/brief';
import type { Chart } from '../admission/useChart';
import { defaultSignature, ROUND_FORMS, type RoundFormat } from './round';
import type { Composer } from './useComposer';
import { usePosting } from './usePosting';

export interface ComposerCardProps {
  chart: Chart;
  composer: Composer;
  areNewerVitalsOnTheirWay: boolean;
  brief?: WardRoundBrief;
  onAdopt: (brief: WardRoundBrief) => void;
}

const MODES = [
  { value: 'nursing', label: 'Nursing' },
  { value: 'rounding', label: 'Doctor Round' },
] as const;

const FORMATS: Choice<RoundFormat>[] = [
  { value: 'SOAP', label: 'SOAP' },
  { value: 'SBAR', label: 'SBAR' },
  { value: 'free_text', label: 'Free Text' },
];
const CENTRAL_FORMATS: Choice<RoundFormat>[] = [...FORMATS, { value: 'central_review', label: '🌐 Central Review' }];

export function ComposerCard(props: ComposerCardProps) {
  const { chart, composer, areNewerVitalsOnTheirWay, brief, onAdopt } = props;
  const { mode, setMode, format, setFormat, bind } = composer;
  const { author, isPosting, postNote, postRound } = usePosting(chart, composer);
  // What is typed while a note is on its way would be emptied with it.
  const editable = !isPosting;

  const prefillLatestVitals = () => {
    if (areNewerVitalsOnTheirWay)
      return toast.error(
        'Newer vitals are on their way, and nothing was filled in. Write them into the note yourself.',
      );
    const [latest] = chart.vitals;
    if (!latest) return toast.error('No vitals recorded to prefill');
    composer.addVitals(latest.line, latest.at);
    toast.success('Latest vitals prefilled into rounding note');
  };
  return (
    <Card title={mode === 'nursing' ? 'Nursing Note' : 'Doctor Ward Round'} gap="md">
      <Choices label="Kind of note" hideLabel options={MODES} value={mode} onChange={setMode} />
      {mode === 'nursing' ? (
        <>
          <Input multiline placeholder="Document care, observations, handover…" editable={editable} {...bind('note')} />
          <Button label="Add note" loading={isPosting} onPress={postNote} />
        </>
      ) : (
        <>
          <Choices
            label="Format"
            options={chart.isCentral ? CENTRAL_FORMATS : FORMATS}
            value={format}
            onChange={setFormat}
          />
          <Row equal={150}>
            <Button label="🩺 Prefill Vitals" variant="outline" size="sm" onPress={prefillLatestVitals} />
            {brief && <Button label="✨ Adopt AI Brief" variant="outline" size="sm" onPress={() => onAdopt(brief)} />}
          </Row>
          {format === 'central_review' && (
            <Notice
              tone="info"
              text="🌐 Quenmara Central Specialist Tele-Assessment"
              note="Document your remote specialist recommendations and orders suggested for the bedside team."
            />
          )}
          {ROUND_FORMS[format].inputs.map(([name, label, placeholder, helperText]) => (
            <Input key={name} multiline {...{ label, placeholder, helperText, editable }} {...bind(name)} />
          ))}
          <Input
            label="Orders Placed (comma separated)"
            placeholder="e.g. FBC, U&E, Chest X-ray, IV Fluids"
            editable={editable}
            {...bind('ordersPlaced')}
          />
          <Input
            label="Doctor Attestation / Signature"
            placeholder={defaultSignature(author)}
            editable={editable}
            {...bind('signature')}
          />
          <Button label="Record Doctor Round Note" loading={isPosting} onPress={postRound} />
        </>
      )}
    </Card>
  );
}
