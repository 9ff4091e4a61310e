import { screen } from '@testing-library/react-native';

import { StandIn } from '../server/standIn';
import { openScreen, pass } from './app';

/** Opens a consultation's workspace, and waits until it is drawn. */
export async function openConsultation(id: string, { as = 'doctor', server = new StandIn() } = {}): Promise<StandIn> {
  await openScreen(`/consult/${id}`, { as, server });
  await screen.findByRole('button', { name: 'Toggle pinned clinical context header' });
  await pass(0.1);
  return server;
}
