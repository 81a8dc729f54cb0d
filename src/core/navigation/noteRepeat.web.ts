export { noteRepeat } from '@/platform/browserSteps';
