import { useEffect, useEffectEvent, useState } from 'react';

import { notificationsApi } from '@/core/api/endpoints/notifications';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { APP_ID, ensureAndRegisterPush, sendTestPush } from '@/core/session/push';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Divider } from '@/ui/Divider';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { SkeletonCard } from '@/ui/SkeletonCard';

export function NotificationSettingsScreen() {
  const { data, error, loading, reload, update } = useLoad('preferences', loadPreferences, {
    on: 'open',
    fail: 'Your notification settings could not be loaded.',
  });
  return (
    <Screen title="Notification settings" subtitle="Choose how we reach you" headerLeft={<BackNav />} scroll gap="lg">
      {data ? (
        <Settings
          preferences={data}
          onChange={(changed) => update((now) => ({ ...now, ...changed }))}
          reload={reload}
        />
      ) : error && !loading ? (
        <Notice
          tone="danger"
          text="Couldn't load your notification settings"
          note={error.message}
          button={{ label: 'Try again', onPress: reload }}
        />
      ) : (
        <>
          <SkeletonCard lines={3} />
          <SkeletonCard lines={2} />
        </>
      )}
    </Screen>
  );
}

interface SettingsProps {
  preferences: NotificationPreferences;
  onChange: (changed: Partial<NotificationPreferences>) => void;
  reload: () => Promise<void>;
}

function Settings({ preferences, onChange, reload }: SettingsProps) {
  const { run, busy } = useAction({ thing: 'notification settings' });

  const toggle = (name: keyof NotificationPreferences & `${string}Enabled`) => ({
    isOn: preferences[name],
    // Two answers on their way could come the wrong way round.
    disabled: busy(name),
    onChange: async (isOn: boolean) => {
      const save = () => {
        onChange({ [name]: isOn });
        return notificationsApi.updatePreferences({ [name]: isOn });
      };
      await run(name, save, {
        fail: 'Could not save that setting',
        otherwise: (failure) => {
          onChange({ [name]: !isOn });
          if (isAmbiguousApiFailure(failure)) void reload();
        },
      });
      if (name === 'pushEnabled' && isOn) await ensureAndRegisterPush({ bundleId: APP_ID });
    },
  });

  const clock = (name: 'quietHoursStart' | 'quietHoursEnd') => ({
    saved: preferences[name],
    editable: !busy(name),
    onSave: (text: string) => {
      onChange({ [name]: text });
      void run(name, () => notificationsApi.updatePreferences({ [name]: text }), {
        about: 'Quiet hours',
        fail: 'Could not save preferences',
      });
    },
  });

  const test = () =>
    run('test', sendTestPush, { ok: ({ ok, message }) => ({ message, variant: ok ? 'success' : 'error' }) });

  return (
    <>
      <Columns>
        <Column>
          <Section title="Channels">
            <Card rows>
              <SwitchRow
                title="Push notifications"
                note="Alerts on this device — new queue patients, consults, RPM alerts"
                {...toggle('pushEnabled')}
              />
              <Divider />
              <SwitchRow title="Email" note="Summaries and account updates" {...toggle('emailEnabled')} />
              <Divider />
              <SwitchRow title="SMS" note="Text messages for time-sensitive alerts" {...toggle('smsEnabled')} />
            </Card>
          </Section>
        </Column>
        <Column>
          <Section title="Quiet hours">
            <Card gap="sm">
              <SwitchRow
                title="Enable quiet hours"
                note="Mute non-urgent notifications during these hours"
                {...toggle('quietHoursEnabled')}
              />
              {preferences.quietHoursEnabled && (
                <Row equal>
                  <Clock label="From" placeholder="22:00" {...clock('quietHoursStart')} />
                  <Clock label="To" placeholder="07:00" {...clock('quietHoursEnd')} />
                </Row>
              )}
            </Card>
          </Section>
          <Section title="Check delivery">
            <Card gap="md">
              <Caption text="Send a notification to this device right now to confirm alerts are getting through." />
              <Button
                label={busy('test') ? 'Sending…' : 'Send a test notification'}
                variant="secondary"
                disabled={busy('test')}
                onPress={test}
              />
            </Card>
          </Section>
        </Column>
      </Columns>
      <Caption center text="Critical clinical and account-security alerts are always delivered." />
    </>
  );
}

interface ClockProps {
  label: string;
  placeholder: string;
  saved: string;
  editable: boolean;
  onSave: (text: string) => void;
}

/** Saved when the person leaves the field, or the screen with it. */
function Clock({ saved, onSave, ...field }: ClockProps) {
  const [typed, setTyped] = useState<string>();
  const leave = useEffectEvent(() => typed !== undefined && onSave(typed));
  useEffect(() => () => void leave(), []);
  const save = () => {
    onSave(typed ?? saved);
    setTyped(undefined);
  };
  return <Input {...field} autoCapitalize="none" value={typed ?? saved} onChangeText={setTyped} onBlur={save} />;
}

type NotificationPreferences = Awaited<ReturnType<typeof loadPreferences>>;

async function loadPreferences() {
  const saved = fieldsOf(await notificationsApi.preferences());
  return {
    pushEnabled: saved.pushEnabled !== false,
    emailEnabled: saved.emailEnabled !== false,
    smsEnabled: saved.smsEnabled !== false,
    quietHoursEnabled: saved.quietHoursEnabled === true,
    quietHoursStart: typeof saved.quietHoursStart === 'string' ? saved.quietHoursStart : '22:00',
    quietHoursEnd: typeof saved.quietHoursEnd === 'string' ? saved.quietHoursEnd : '07:00',
  };
}
