#pragma once

namespace media {

// Why the program "speaker" has ended too early. What it prints goes to the log.
enum SpeakerExit : int { NoSpeaker = 1, NotPlayable = 2, SpeakerLost = 3 };

} // namespace media
