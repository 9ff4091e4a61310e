import type { Area } from '../api';
import { catalogueHandlers } from './consult/catalogue';
import { orderHandlers } from './consult/orders';

export const consultArea: Area = { ...catalogueHandlers, ...orderHandlers };
