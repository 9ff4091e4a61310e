import { router } from 'expo-router';
import { useState } from 'react';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { leavesOpen } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { readCareStationConfig, type CareStationConfig } from '@/core/rules/careStationConfig';
import { withChoice } from '@/core/rules/choices';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { LoadingList } from '@/ui/lists/LoadingList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { FailedPart } from '@/ui/readNotices';
import { useAction } from '@/ui/sending/useAction';

import { ifStored } from './facilitySettings';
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

interface Edits {
  enabled: boolean;
  assisted: boolean;
  /** Whether each may, of those that were switched. */
  roles: Record<string, boolean>;
}

export function CareStationCard({ facilityId, face, isLaboratory, startsAsLaboratory = false }: CareStationCardProps) {
  const { title, intro, station, roles, save, words } = FACES[face];
  const isRecordFace = face === 'record';
  const isOwn = useFacilityId() === facilityId;
  const config = useLoad(facilityId, () => loadConfig(facilityId));
  const [pin, setPin] = useState('');
  const [isPinUnsure, setPinUnsure] = useState(false);
  const { run, busy } = useAction();

  const settingsOver = (stored: Partial<CareStationConfig>, edits: Partial<Edits>) => {
    const {
      enabled = true,
      assistedIntakeEnabled = true,
      enabledRoles = Object.keys(startsAsLaboratory ? LAB_CARE_STATION_ROLE_OPTIONS : roles),
    } = stored;
    return {
      enabled: edits.enabled ?? enabled,
      assistedIntakeEnabled: edits.assisted ?? assistedIntakeEnabled,
      enabledRoles: Object.entries(edits.roles ?? {}).reduce(
        (chosen, [role, isOn]) => withChoice(chosen, role, isOn),
        enabledRoles,
      ),
    };
  };
  const { edits, change, clear } = useEdits<Edits>((changed) => config.data && settingsOver(config.data, changed));
  const settings = settingsOver(config.data ?? {}, edits);
  const { enabled, assistedIntakeEnabled, enabledRoles } = settings;
  const switchRole = (role: string, isOn: boolean) =>
    change({
      roles: { ...edits.roles, [role]: isOn },
      // The console has no switch of its own for assisted intake: who gives it to a role there wants it on.
      ...(isOn && !isRecordFace && { assisted: true }),
    });

  const send = async () => {
    // Sent again with the next switch, a PIN would undo a change made elsewhere.
    const forgetPin = () => setPin((typed) => (typed === pin ? '' : typed));
    const body = { ...settings, careStationEnabled: enabled, kioskExitPin: pin.trim() || undefined };
    await adminApi.updateCareStationConfig(facilityId, body).catch((failure: unknown) => {
      if (pin && leavesOpen(failure)) {
        forgetPin();
        setPinUnsure(true);
      }
      throw failure;
    });
    // A read from before the save would put the former settings back.
    config.update((now) => ({ ...now, ...settings }));
    forgetPin();
    if (pin) setPinUnsure(false);
  };
  const store = () => run('save', send, { ...words, then: clear, refresh: config.refresh });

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
                isOn={assistedIntakeEnabled}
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
              onChange={(isOn) => switchRole(role, isOn)}
            />
          ))}
          <Input
            label="4-Digit Station Exit PIN"
            helperText={config.data.hasStationPin ? 'PIN set — type a new one to change it' : 'Not set'}
            keyboardType="number-pad"
            secureTextEntry
            warning={isPinUnsure ? 'The last PIN may not have been saved: type it again.' : undefined}
            autoComplete="off"
            maxLength={8}
            value={pin}
            onChangeText={setPin}
          />
          <SmallButtons
            buttons={[
              { label: save, loading: busy(), onPress: store },
              isRecordFace &&
                isOwn && {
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

const loadConfig = async (facilityId: string): Promise<CareStationConfig> =>
  readCareStationConfig(await ifStored(adminApi.getCareStationConfig(facilityId)));
