import { router } from 'expo-router';
import { useState } from 'react';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { useLoad } from '@/core/data/useLoad';
import { readCareStationConfig, type CareStationConfig } from '@/core/rules/careStationConfig';
import { withChoice } from '@/core/rules/choices';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/Input';
import { LoadingList } from '@/ui/LoadingList';
import { FailedPart } from '@/ui/readNotices';
import { SmallButtons } from '@/ui/SmallButtons';
import { SwitchRow } from '@/ui/SwitchRow';
import { useAction } from '@/ui/useAction';

import { isNothingStored } from './facilitySettings';
import { useEdits } from './useEdits';

const LAB_CARE_STATION_ROLE_OPTIONS = {
  lab_technician: 'Lab Tech / MLS Assisted Intake',
  receptionist: 'Receptionist (Front Desk) Assisted Intake',
  nurse: 'Nurse (Phlebotomy) Assisted Intake',
};

/** The console and the facility's record edit the same settings, each in its own words. */
const FACES = {
  console: {
    title: '🖥️ Care Station & Assisted Intake Module',
    intro: 'Toggle station & assisted Hx intake access for your facility roles and set the 4-digit Kiosk Exit PIN.',
    station: { title: 'Enable Care Station Module' },
    roles: {
      nurse: 'Nurse Assisted Intake',
      receptionist: 'Receptionist Assisted Intake',
      pharmacist: 'Pharmacist Assisted Intake',
    },
    save: 'Save Care Station Settings',
    words: {
      ok: 'Care Station & Assisted Intake settings updated',
      fail: 'Could not update Care Station settings',
      buzz: 'success',
    },
  },
  record: {
    title: '🖥️ Care Station & Assisted Intake',
    intro:
      'Enable shared consultation terminals, phone handoff codes, and staff-assisted Hx intake by role for this facility.',
    station: { title: 'Shared Care Station Terminal (Kiosk)', note: 'Multi-patient tablet/phone consultation outpost' },
    roles: {
      nurse: 'Nurse / Triage Bay',
      receptionist: 'Front Desk / Receptionist',
      pharmacist: 'Pharmacist / Pharmacy Counter',
    },
    save: 'Save Station Config',
    words: {
      ok: 'Care Station & Assisted Intake configuration saved',
      fail: 'Could not save Care Station configuration',
    },
  },
} as const;

interface CareStationCardProps {
  facilityId: string;
  face: keyof typeof FACES;
  isLaboratory: boolean;
  /** A site that has never saved any starts with a laboratory's roles. */
  startsAsLaboratory?: boolean;
}

export function CareStationCard({ facilityId, face, isLaboratory, startsAsLaboratory = false }: CareStationCardProps) {
  const { title, intro, station, roles, save, words } = FACES[face];
  const isRecordFace = face === 'record';
  const config = useLoad(facilityId, () => loadConfig(facilityId), { on: isRecordFace ? 'focus' : 'open' });
  const stored = {
    enabled: config.data?.enabled ?? true,
    assisted: config.data?.assistedIntakeEnabled ?? true,
    enabledRoles: config.data?.enabledRoles ?? Object.keys(startsAsLaboratory ? LAB_CARE_STATION_ROLE_OPTIONS : roles),
  };
  const [{ enabled, assisted, enabledRoles }, change] = useEdits(stored, config.updatedAt);
  const [pin, setPin] = useState('');
  const { run, busy } = useAction();

  // The console has no switch for assisted intake, and always saves it as on.
  const settings = { enabled, assistedIntakeEnabled: assisted || !isRecordFace, enabledRoles };
  const body = { ...settings, careStationEnabled: enabled, kioskExitPin: pin.trim() || undefined };
  const send = () =>
    run('save', () => adminApi.updateCareStationConfig(facilityId, body), {
      ...words,
      // A read from before the save would put the former settings back, for the next save to write.
      then: () => config.update((now) => ({ ...now, ...settings })),
    });

  return (
    <Card gap="sm">
      <CardHead title={title} caption={intro} />
      {/* Until they have been read, a save would write defaults over the stored settings. */}
      {config.data ? (
        <>
          <SwitchRow {...station} isOn={enabled} onChange={(isOn) => change({ enabled: isOn })} />
          {isRecordFace && (
            <>
              <SwitchRow
                title="Staff-Assisted Hx Intake & Phone Handoff"
                note="Allow staff to enter Hx & issue 6-digit handoff codes"
                isOn={assisted}
                onChange={(isOn) => change({ assisted: isOn })}
              />
              <Caption text="Authorized Roles for Assisted Intake & Station:" />
            </>
          )}
          {Object.entries(isLaboratory ? LAB_CARE_STATION_ROLE_OPTIONS : roles).map(([role, label]) => (
            <SwitchRow
              key={role}
              title={label}
              isOn={enabledRoles.includes(role)}
              onChange={(isOn) => change({ enabledRoles: withChoice(enabledRoles, role, isOn) })}
            />
          ))}
          <Input
            label="4-Digit Station Exit PIN"
            helperText={config.data.hasStationPin ? 'PIN set — type a new one to change it' : 'Not set'}
            keyboardType="number-pad"
            secureTextEntry
            autoComplete="off"
            maxLength={8}
            value={pin}
            onChangeText={setPin}
          />
          <SmallButtons
            buttons={[
              { label: save, loading: busy(), onPress: send },
              isRecordFace && {
                label: 'Open Station',
                variant: 'secondary',
                onPress: () => router.push('/care-station'),
              },
            ]}
          />
        </>
      ) : config.error && !config.loading ? (
        <FailedPart title="Could not load these settings" note={config.error.message} onRetry={config.refresh} />
      ) : (
        <LoadingList count={1} />
      )}
    </Card>
  );
}

const loadConfig = (facilityId: string): Promise<CareStationConfig> =>
  adminApi
    .getCareStationConfig(facilityId)
    .catch((failure: unknown) => (isNothingStored(failure) ? {} : Promise.reject(failure)))
    .then(readCareStationConfig);
