export { noteRepeat } from './browserSteps';
