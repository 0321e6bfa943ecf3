let audio: AudioContext | null = null;

/** Dos tonos graves: se oyen sin ver la pantalla y no se confunden con el del lector. */
export function pitidoDeError(): void {
  try {
    audio ??= new AudioContext();
    if (audio.state === 'suspended') void audio.resume();
    for (const retraso of [0, 0.14]) sonar(audio, audio.currentTime + retraso);
  } catch {
    // Sin audio queda el aviso en pantalla.
  }
}

function sonar(contexto: AudioContext, inicio: number): void {
  const tono = contexto.createOscillator();
  const volumen = contexto.createGain();
  tono.type = 'square';
  tono.frequency.value = 220;
  volumen.gain.setValueAtTime(0.0001, inicio);
  volumen.gain.exponentialRampToValueAtTime(0.12, inicio + 0.01);
  volumen.gain.exponentialRampToValueAtTime(0.0001, inicio + 0.11);
  tono.connect(volumen).connect(contexto.destination);
  tono.start(inicio);
  tono.stop(inicio + 0.12);
}
