/** The people who answer tickets, and how well their accounts are secured. */
import { supportApi } from '@/core/api/endpoints/support';
import type { Loose } from '@/core/base/readers';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';

export type SupportAgent = ReturnType<typeof readAgent>;

const readAgent = (agent: Loose) => ({
  id: wordOf(agent.userId),
  name: personName(agent.firstName, agent.lastName),
  isFoundingTeam: agent.isFoundingTeam === true,
  email: wordOf(agent.email),
  role: wordOf(agent.role),
  activeTickets: figureOf(agent.activeTickets) ?? 0,
  status: wordOf(agent.status, 'active'),
  mfaEnrolled: Boolean(agent.mfaEnrolled),
  passkeyCount: figureOf(agent.passkeyCount) ?? 0,
});

export const loadAgents = async (): Promise<SupportAgent[]> => rowsOf(await supportApi.getCsAgents(), readAgent);
