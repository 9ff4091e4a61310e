import { useRef, useState } from 'react';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { withChoice } from '@/core/rules/choices';
import { titleCase } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { useAction } from '@/ui/sending/useAction';

import { ALL_MODULES } from './facilitySettings';

interface ModulesCardProps {
  facilityId: string;
  stored: string[];
  onSaved: (modules: string[]) => void;
  refresh: () => unknown;
}

/**
 * Each write carries the whole list. So they go one after another, each with the list that the one before has left: a
 * refused one is never carried along, and takes no other back with it.
 */
export function ModulesCard({ facilityId, stored, onSaved, refresh }: ModulesCardProps) {
  const [wanted, setWanted] = useState<Record<string, boolean>>({});
  const { run, busy } = useAction();
  const line = useRef<Promise<string[]>>(undefined);

  const write = (key: string, isOn: boolean) => {
    setWanted((now) => ({ ...now, [key]: isOn }));
    const before = line.current ?? Promise.resolve(stored);
    const sent = before.then(async (modules) => {
      const enabledModules = withChoice(modules, key, isOn);
      await adminApi.updateFacility(facilityId, { enabledModules });
      onSaved(enabledModules);
      return enabledModules;
    });
    const left = sent.catch(() => before);
    line.current = left;
    return sent.finally(() => {
      if (line.current === left) line.current = undefined;
    });
  };
  const toggle = (key: string, isOn: boolean) =>
    run(key, () => write(key, isOn), {
      ok: `${titleCase(key)} ${isOn ? 'enabled' : 'disabled'}`,
      fail: 'Could not update module',
      refresh,
    });

  return (
    <Card title="Facility modules" gap="none">
      {[...new Set([...ALL_MODULES, ...stored])].map((key) => (
        <SwitchRow
          key={key}
          title={titleCase(key)}
          isOn={busy(key) ? !!wanted[key] : stored.includes(key)}
          disabled={busy(key)}
          onChange={(isOn) => toggle(key, isOn)}
        />
      ))}
    </Card>
  );
}
