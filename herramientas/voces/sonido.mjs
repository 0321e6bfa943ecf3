/** Deja todas las grabaciones sin silencio en las orillas y con el mismo volumen. */

/** Lo fuerte que se oye, en LUFS. */
const VOLUMEN = -21;
/** Ninguna muestra pasa de aquí: al comprimir, algunas suben un poco. */
const TOPE = 0.85;
/** Más bajo que esto es silencio. */
const SILENCIO = 0.005;
const ANTES_S = 0.02;
const DESPUES_S = 0.08;
/** La voz siempre pasa de aquí. Medio segundo después de ella, el sintetizador termina con un chasquido más quedito. */
const VOZ = 0.03;
const LETRA_FINAL_S = 0.3;

export function recortarSilencio(muestras, muestreo) {
  const pasaDe = (minimo) => (muestra) => Math.abs(muestra) > minimo;
  const inicio = muestras.findIndex(pasaDe(SILENCIO)) - Math.round(ANTES_S * muestreo);
  const frase = muestras.slice(0, muestras.findLastIndex(pasaDe(VOZ)) + Math.round(LETRA_FINAL_S * muestreo));
  const fin = frase.findLastIndex(pasaDe(SILENCIO)) + Math.round(DESPUES_S * muestreo);
  return muestras.slice(Math.max(0, inicio), fin);
}

export function emparejarVolumen(muestras, muestreo) {
  const pico = muestras.reduce((mayor, muestra) => Math.max(mayor, Math.abs(muestra)), 0);
  const ganancia = Math.min(10 ** ((VOLUMEN - medirVolumen(muestras, muestreo)) / 20), TOPE / pico);
  return muestras.map((muestra) => muestra * ganancia);
}

/** El volumen como lo percibe el oído (ITU-R BS.1770): pesa las frecuencias y no cuenta las pausas. */
export function medirVolumen(muestras, muestreo) {
  const pesadas = filtrar(filtrar(muestras, realceDeAgudos(muestreo)), corteDeGraves(muestreo));
  const bloque = Math.min(pesadas.length, Math.round(0.4 * muestreo));
  const potencias = [];
  for (let i = 0; i + bloque <= pesadas.length; i += Math.round(0.1 * muestreo))
    potencias.push(promedio(pesadas.subarray(i, i + bloque).map((muestra) => muestra ** 2)));
  const audibles = potencias.filter((potencia) => enLufs(potencia) > -70);
  const minimo = enLufs(promedio(audibles)) - 10;
  return enLufs(promedio(audibles.filter((potencia) => enLufs(potencia) > minimo)));
}

const promedio = (numeros) => numeros.reduce((suma, numero) => suma + numero, 0) / numeros.length;
const enLufs = (potencia) => -0.691 + 10 * Math.log10(potencia);

function realceDeAgudos(muestreo) {
  const k = Math.tan((Math.PI * 1681.974450955533) / muestreo);
  const q = k / 0.7071752369554196;
  const alto = 10 ** (3.999843853973347 / 20);
  const medio = alto ** 0.4996667741545416;
  return {
    b: [alto + medio * q + k * k, 2 * (k * k - alto), alto - medio * q + k * k],
    a: [1 + q + k * k, 2 * (k * k - 1), 1 - q + k * k],
  };
}

function corteDeGraves(muestreo) {
  const k = Math.tan((Math.PI * 38.13547087602444) / muestreo);
  const q = k / 0.5003270373238773;
  const a = [1 + q + k * k, 2 * (k * k - 1), 1 - q + k * k];
  return { b: [a[0], -2 * a[0], a[0]], a };
}

function filtrar(muestras, { b, a }) {
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  return muestras.map((x) => {
    const y = (b[0] * x + b[1] * x1 + b[2] * x2 - a[1] * y1 - a[2] * y2) / a[0];
    [x1, x2, y1, y2] = [x, x1, y, y1];
    return y;
  });
}
