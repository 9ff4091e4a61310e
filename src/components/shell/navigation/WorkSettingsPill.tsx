import { useCareMode } from '@/core/session/careMode';
import { Pill } from '@/ui/Pill';

/** Says that the tabs may not be the latest: they follow from work settings that could not be read. */
export function WorkSettingsPill() {
  const isOutOfDate = useCareMode(({ usingFallback, loading }) => usingFallback && !loading);
  const retry = useCareMode((modes) => modes.retry);
  if (!isOutOfDate) return null;
  return (
    <Pill
      tone="warning"
      text="Could not refresh your work settings. Showing your last known tabs. Tap to retry."
      accessibilityLabel="Could not refresh your work settings. Showing your last known tabs. Retry."
      onPress={() => void retry()}
      style={{ maxWidth: 360 }}
    />
  );
}
