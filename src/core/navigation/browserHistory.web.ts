export { afterSteps, noteRepeat } from '@/platform/browserSteps';
