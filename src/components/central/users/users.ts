import { adminToolsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf } from '@/core/base/readers';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';

export interface AdminUserSummary {
  id: string;
  name: string;
  email: string;
  role: string;
  status: string;
}

export const searchUsers = async (search: string): Promise<AdminUserSummary[]> =>
  rowsOf((await adminToolsApi.users({ search, limit: 25 })).data, ({ userId, email, role, status, profile }) => ({
    id: wordOf(userId),
    name: wordOf(personName(fieldsOf(profile).firstName, fieldsOf(profile).lastName), email, 'User'),
    email: wordOf(email),
    role: wordOf(role),
    status: wordOf(status),
  }));
