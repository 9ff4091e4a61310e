import { router } from 'expo-router';
import { useState } from 'react';

import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/Choices';
import { FailedPart } from '@/ui/readNotices';

import { useInstantSetting } from './useInstantSetting';

const SUPPORT_HANDLING_MODES = [
  { value: 'central_managed', label: 'Central Managed (Default)' },
  { value: 'facility_direct', label: 'Facility Direct Queue' },
  { value: 'hybrid_co_managed', label: 'Hybrid Co-Managed' },
];

interface SupportModeCardProps {
  facilityId: string;
  intro: string;
  /** As the profile was last read, blank while none was chosen; nothing when it isn't known. */
  stored?: string;
  /** That the profile could not be read. */
  hasFailed?: boolean;
  onSaved: (mode: string) => void;
  refresh: () => unknown;
  fail?: string;
}

/** Who answers the site's patients. */
export function SupportModeCard(props: SupportModeCardProps) {
  const { facilityId, intro, stored, hasFailed = false, onSaved, refresh, fail } = props;
  // What was saved here is known, whatever could be read.
  const [saved, setSaved] = useState<string>();
  const known = stored ?? saved;
  const { shown, save } = useInstantSetting(known === undefined ? null : known || 'central_managed');

  const choose = (mode: string) =>
    mode !== shown &&
    save(mode, () => facilityProfileApi.update(facilityId, { supportHandlingMode: mode }).then(() => onSaved(mode)), {
      ok: `Support handling set to ${SUPPORT_HANDLING_MODES.find(({ value }) => value === mode)?.label}`,
      fail,
      then: () => setSaved(mode),
      refresh,
    });

  return (
    <Card gap="md">
      <CardHead title="💬 Patient & Site Support Handling Mode" caption={intro} />
      {known === undefined && hasFailed && (
        <FailedPart
          title="Could not load who answers patients now"
          note="Try again, or choose below who shall answer them."
          onRetry={refresh}
        />
      )}
      <Choices label="Support handling" hideLabel options={SUPPORT_HANDLING_MODES} value={shown} onChange={choose} />
      <Button
        label="Open Site Support & Escalations →"
        size="sm"
        variant="outline"
        onPress={() => router.push('/support-tickets')}
      />
    </Card>
  );
}
