import { writeIcons } from './icons';
import { writeIllustrations } from './illustrations';

writeIcons();
await writeIllustrations();
