import fail from '@/Assets/Clips/fail.json';
import loading from '@/Assets/Clips/loading.json';
import success from '@/Assets/Clips/success.json';

export const loadingClips = { loading, success, fail };
