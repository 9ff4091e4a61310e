import { useEffect, useState } from 'react';

import { Button } from '@/ui/Button';
import { Chip } from '@/ui/Chip';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import { type ApplyMode, chipsFor, type ChipSource, type CopilotActionChip } from './chips';

interface ChipsRowProps extends ChipSource {
  /** What an undo puts back. */
  currentValue?: string;
  onApplyText?: (text: string, mode: ApplyMode) => void;
}

const UNDO_SECONDS = 5;

const TONES: Partial<Record<CopilotActionChip['category'], Tone>> = {
  escalation: 'danger',
  dx: 'primary',
  rx: 'secondary',
  lab: 'warning',
};

/** One-tap suggestions for the field below. After a tap they give way, for a moment, to its undo. */
export function AICopilotActionChipsRow({ currentValue = '', onApplyText, ...source }: ChipsRowProps) {
  const [adopted, setAdopted] = useState<{ label: string; former: string }>();
  useEffect(() => {
    if (!adopted) return;
    const timer = setTimeout(() => setAdopted(undefined), UNDO_SECONDS * 1000);
    return () => clearTimeout(timer);
  }, [adopted]);

  if (adopted) {
    const undo = () => {
      onApplyText?.(adopted.former, 'replace');
      haptic.light();
      setAdopted(undefined);
    };
    return <UndoBanner label={adopted.label} onUndo={undo} />;
  }
  const adopt = ({ label, call, text, mode = 'append' }: CopilotActionChip) => {
    call?.();
    if (text) onApplyText?.(text, mode);
    haptic.success();
    setAdopted({ label, former: currentValue });
  };
  const chips = chipsFor(source);
  if (!chips.length) return null;
  return (
    // All in sight: on a small phone the escalation would be the one beyond the edge.
    <Row wrap>
      {chips.map((chip) => (
        <Chip key={chip.id} label={chip.label} tone={TONES[chip.category]} onPress={() => adopt(chip)} />
      ))}
    </Row>
  );
}

function UndoBanner({ label, onUndo }: { label: string; onUndo: () => void }) {
  const [shownAt] = useState(Date.now);
  const left = Math.max(1, UNDO_SECONDS - Math.round((useNow(1000) - shownAt) / 1000));
  return (
    <Row>
      <Text
        variant="caption"
        numberOfLines={1}
        grow
        aria-live="polite"
      >{`✨ Adopted "${label.replace(/^\+\s*/, '')}"`}</Text>
      <Button label={`Undo (${left}s)`} variant="outline" size="sm" fullWidth={false} onPress={onUndo} />
    </Row>
  );
}
