import { foundIn, Refusal, type Area, type Asked } from '../../api';
import { nameOf } from '../../people';
import { residentOf } from '../../records/residents';
import { now } from '../../records/when';
import type { World } from '../../world';
import { byline, chartOf, onTop, STAY } from './asked';

const TASKS = `${STAY}/care-plan-tasks`;
const RESIDENT = '/care-homes/:careHomeId/residents/:residentId';

const taskIn = (tasks: Record<string, unknown>[], asked: Asked) =>
  foundIn(tasks, ({ taskId }) => taskId === asked.param('taskId'), 'Task');

const changeTask = (change: (body: Asked['body']) => object) => (asked: Asked, world: World) => {
  const task = taskIn(chartOf(asked, world).tasks, asked);
  if (task.status !== 'pending') throw new Refusal(409, 'This task is already closed');
  return { task: Object.assign(task, change(asked.body)) };
};

const resident = (asked: Asked, world: World) => residentOf(world, asked.param('residentId'));

const closeResidentTask = (status: string) => (asked: Asked, world: World) => {
  const task = taskIn(resident(asked, world).carePlans, asked);
  if (task.status !== 'pending') throw new Refusal(409, 'This task is already closed');
  return Object.assign(task, { status });
};

export const carePlanArea: Area = {
  [`GET ${TASKS}`]: (asked, world) => ({ tasks: chartOf(asked, world).tasks }),
  [`GET ${TASKS}/eligible-assignees`]: (asked, world) => {
    const { facilityId } = chartOf(asked, world).stay;
    const assignees = world.accounts.flatMap((account) =>
      account.appointments
        .filter((held) => held.facilityId === facilityId && ['doctor', 'nurse'].includes(held.role))
        .map(({ practitionerRoleId, role }) => ({
          practitionerRoleId,
          displayName: nameOf(account),
          role,
          discipline: role === 'nurse' ? 'nursing' : 'medical',
        })),
    );
    return { assignees };
  },
  [`POST ${TASKS}`]: (asked, world) => {
    const task = { ...asked.body, taskId: world.newId('task'), status: 'pending' };
    chartOf(asked, world).tasks.push(task);
    return { task };
  },
  [`POST ${TASKS}/:taskId/assign`]: changeTask((body) => ({ assignedPractitionerRoleId: body.practitionerRoleId })),
  [`POST ${TASKS}/:taskId/reschedule`]: changeTask((body) => body),
  [`POST ${TASKS}/:taskId/complete`]: changeTask(() => ({ status: 'completed' })),
  [`POST ${TASKS}/:taskId/skip`]: changeTask((body) => ({ ...body, status: 'skipped' })),
  [`POST ${TASKS}/:taskId/discontinue`]: changeTask((body) => ({ ...body, status: 'discontinued' })),

  [`GET ${RESIDENT}`]: resident,
  'GET /care-homes/:careHomeId/care-plans': ({ query }, world) => residentOf(world, query.residentId).carePlans,
  [`POST ${RESIDENT}/vitals`]: (asked, world) =>
    onTop(resident(asked, world).vitals, { ...asked.body, recordedAt: now() }),
  [`POST ${RESIDENT}/addendum`]: (asked, world) =>
    onTop(resident(asked, world).addendums, { ...asked.body, ...byline(asked) }),
  [`PATCH ${RESIDENT}/care-plans/:taskId/complete`]: closeResidentTask('completed'),
  [`PATCH ${RESIDENT}/care-plans/:taskId/skip`]: closeResidentTask('skipped'),
};
