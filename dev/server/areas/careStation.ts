import type { Area } from '../api';
import { careConnectHandlers } from './careStation/careConnect';
import { emergencyHandlers } from './careStation/emergencies';
import { stationHandlers } from './careStation/stations';
import { walkInHandlers } from './careStation/walkIns';

export const careStationArea: Area = {
  ...walkInHandlers,
  ...stationHandlers,
  ...emergencyHandlers,
  ...careConnectHandlers,
};
