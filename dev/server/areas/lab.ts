import type { Area } from '../api';
import { frontDesk } from './lab/frontDesk';
import { rapidTestBench } from './lab/rapidTests';
import { results } from './lab/results';
import { specimens } from './lab/specimens';

export const labArea: Area = { ...specimens, ...results, ...frontDesk, ...rapidTestBench };
