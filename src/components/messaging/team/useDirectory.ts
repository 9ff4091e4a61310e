import { useEffect, useState } from 'react';

import { staffDirectoryApi } from '@/core/api/endpoints/messaging';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { firstStr } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';
import { toast } from '@/ui/toast';
import { useRested } from '@/ui/useRested';

import { matchesAsTyped, readDirectory } from './directory';

/** Colleagues to write to, of one facility or of the whole care network. Nothing is read while nobody browses. */
export function useDirectory(where: 'colleague' | 'care_network' | undefined, facilityId: string) {
  const [search, setSearch] = useState('');
  const [asked] = useRested(search);
  const [role, setRole] = useState('');
  const [roles, setRoles] = useState<Choice<string>[]>();

  async function load() {
    const [staff, options] = await Promise.all([
      where === 'care_network'
        ? staffDirectoryApi.getCareNetwork({ role: role || undefined })
        : staffDirectoryApi.getFacilityStaff(facilityId, { role: role || undefined, search: asked || undefined }),
      roles ? undefined : staffDirectoryApi.getRoles(),
    ]);
    if (Array.isArray(options)) setRoles(options.flatMap(readRoleOption));
    return readDirectory(staff);
  }
  const key = where ? JSON.stringify([where, facilityId, role, asked]) : null;
  const { data, error, loading, isRevalidating } = useLoad(key, load, {
    on: 'open',
    keep: true,
    fail: 'Failed to load staff colleagues',
  });
  useEffect(() => {
    if (error) toast.info(error.message);
  }, [error]);

  const entries = (data ?? []).filter((entry) => matchesAsTyped(entry, search));
  return { search, setSearch, role, setRole, roles: roles ?? [], entries, loading: loading || isRevalidating, error };
}

function readRoleOption(option: unknown): Choice<string>[] {
  const value = firstStr(fieldsOf(option).value);
  return value ? [{ value, label: firstStr(fieldsOf(option).label) ?? value }] : [];
}
