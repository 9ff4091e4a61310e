import { localIsoDaysFromNow } from '@/core/rules/days';
import { SmallButtons } from '@/ui/lists/SmallButtons';

const LABELS = { 1: '+1d', 7: '+7d (1 Wk)', 14: '+14d (2 Wks)' };

export type DaysAhead = keyof typeof LABELS;

interface DatePresetsProps {
  offered: DaysAhead[];
  date: string;
  onPick: (date: string, days: DaysAhead) => void;
}

export const DatePresets = ({ offered, date, onPick }: DatePresetsProps) => (
  <SmallButtons
    buttons={offered.map((days) => ({
      label: LABELS[days],
      variant: date === localIsoDaysFromNow(days) ? 'primary' : 'outline',
      onPress: () => onPick(localIsoDaysFromNow(days), days),
    }))}
  />
);
