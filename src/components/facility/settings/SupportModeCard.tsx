import { router } from 'expo-router';
import { useState } from 'react';

import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/fields/Choices';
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
  /** As the profile was last read, when it could be. */
  stored?: string;
  /** Why it could not be read. */
  failure?: string;
  onSaved: (mode: string) => void;
  refresh: () => unknown;
  fail?: string;
}

/** Who answers the site's patients. */
export function SupportModeCard(props: SupportModeCardProps) {
  const { facilityId, intro, stored, failure, onSaved, refresh, fail } = props;
  // What is chosen while the profile can't be read stands all the same.
  const [known, setKnown] = useState('central_managed');
  if (stored && stored !== known) setKnown(stored);
  const { shown, save } = useInstantSetting(known);

  const choose = (mode: string) =>
    mode !== shown &&
    save(mode, () => facilityProfileApi.update(facilityId, { supportHandlingMode: mode }).then(() => onSaved(mode)), {
      ok: `Support handling set to ${SUPPORT_HANDLING_MODES.find(({ value }) => value === mode)?.label}`,
      fail,
      then: () => setKnown(mode),
      refresh,
    });

  return (
    <Card gap="md">
      <CardHead title="💬 Patient & Site Support Handling Mode" caption={intro} />
      {!!failure && !stored && (
        <FailedPart title="Who answers patients now could not be read" note={failure} onRetry={refresh} />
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
