import { useState } from 'react';

import { centralCoverApi } from '@/core/api/endpoints/central';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { wordOf } from '@/core/rules/answers';
import {
  CENTRAL_COVER_REASON_MAX,
  describeCentralCover,
  validateCoverOffReason,
  type CentralCoverSetting,
} from '@/core/rules/central/centralCover';
import { isCentralSiteId } from '@/core/rules/central/centralHub';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { SkeletonCard } from '@/ui/SkeletonCard';
import { Text } from '@/ui/Text';

const TITLE = 'Quenmara Central cover';

type Change = Parameters<typeof centralCoverApi.set>[1];

/** Whether the platform's own doctors may stand in for a site's. */
export function CentralCoverCard({ facilityId, canEdit = true }: { facilityId: string; canEdit?: boolean }) {
  const isOffered = !!facilityId && !isCentralSiteId(facilityId);
  const cover = useLoad(isOffered ? facilityId : null, () => centralCoverApi.get(facilityId).then(readSetting), {
    fail: 'Could not load Quenmara Central cover',
  });
  const [isTurningOff, setTurningOff] = useState(false);
  const { run, busy } = useAction();

  if (!isOffered) return null;
  if (cover.loading) return <SkeletonCard lines={2} />;
  if (!cover.data) {
    return (
      <Card gap="sm">
        <CardHead title={TITLE} caption={cover.error?.message ?? 'Could not load this setting.'} />
        <SmallButtons buttons={[{ label: 'Try again', variant: 'outline', onPress: cover.refresh }]} />
      </Card>
    );
  }

  // It may have arrived without an answer: nobody should be offered to keep on what is off.
  if (isTurningOff && !cover.data.enabled) setTurningOff(false);

  const save = async (change: Change) => {
    const saved = readSetting(await centralCoverApi.set(facilityId, change));
    // A bare "done" is no setting, but the switch must not go on showing the former one.
    cover.update((held) => saved ?? (held && { ...held, source: 'explicit', reason: '', ...change }));
  };
  // The sheet goes with the setting, before its answer is told: the words name the card by themselves.
  const words = { ...WORDS, about: TITLE, refresh: cover.refresh };
  const { headline, why, effect, defaultLine } = describeCentralCover(cover.data);
  return (
    <Card gap="sm">
      <SwitchRow
        title={TITLE}
        note={headline}
        isOn={cover.data.enabled}
        disabled={!canEdit || busy()}
        onChange={(isOn) =>
          isOn ? run('on', () => save({ enabled: true }), { ...words, ok: `${TITLE} is on` }) : setTurningOff(true)
        }
      />
      <Text>{why}</Text>
      <Caption text={effect} />
      <Caption text={defaultLine} />
      <Caption text={!canEdit && 'You can see this setting, but only your site admin can change it.'} tone="warning" />
      <FormSheet
        visible={isTurningOff}
        title="Turn off Central cover"
        intro="Central doctors will stop seeing and treating your site's patients. Tell us why so we can improve it."
        fields={[
          { name: 'reason', label: 'Reason', multiline: true, maxLength: CENTRAL_COVER_REASON_MAX, check: reasonFault },
        ]}
        submit="Turn off"
        submitVariant="danger"
        cancel="Keep it on"
        send={({ reason }) => save({ enabled: false, reason: reason.trim() })}
        {...words}
        ok={`${TITLE} is off`}
        onClose={() => setTurningOff(false)}
      />
    </Card>
  );
}

const WORDS = {
  fail: 'Could not save this setting',
  refusals: { ASSISTANT_ADMIN_GATED: 'Only your site admin can change this.' },
  buzz: 'success',
} as const;

function reasonFault(reason: string) {
  const verdict = validateCoverOffReason(reason);
  return !verdict.ok && verdict.error;
}

function readSetting(answer: unknown): CentralCoverSetting | null {
  const { enabled, defaultEnabled, source, reason, siteType } = fieldsOf(answer);
  if (enabled === undefined) return null;
  return {
    enabled: enabled === true,
    defaultEnabled: defaultEnabled === true,
    source: wordOf(source),
    reason: wordOf(reason),
    siteType: wordOf(siteType),
  };
}
