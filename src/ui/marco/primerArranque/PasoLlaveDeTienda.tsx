/*
 * Asks for the shop's key, counts its characters as they are typed and tries to enter with it. The
 * same count feeds the hint and decides whether the form can be submitted. A rejected promise
 * becomes the error line, which takes the hint's place until the text is edited. After success the
 * form stays locked with the shop's name on screen, and what it knew about the computer at mount
 * is frozen so its texts don't change meanwhile.
 */
import { type FormEvent, useState } from 'react';
import { contarCon } from '../../../base/texto.ts';
import { CORREO_SOPORTE } from '../../../state/direcciones.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { cargarConfig } from '../../../state/publicar/configLocal.ts';
import { useEntorno } from '../../../state/publicar/EntornoDatos.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { LineaDeError } from '../../componentes/controles/LineaDeError.tsx';
import { useSinIdentidad, verTiendaDePrueba } from './usePrimerArranque.ts';

/**
 * Counts only letters and digits after the leading TRV: the six groups of four in the placeholder.
 */
const LARGO_DE_LLAVE = 24;

/** Se escribe de muchas maneras: con o sin guiones, espacios, mayúsculas y el "TRV" del principio. */
const faltanEnLaLlave = (texto: string): number =>
  LARGO_DE_LLAVE -
  texto
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .replace(/^TRV/, '').length;

/** Lo que le falta o le sobra mientras se escribe. */
function pistaDeLlave(texto: string): string | null {
  // Positive when characters are missing, negative when there are too many: "TRV-AB12" leaves 4,
  // so 20 are missing; 26 characters after the prefix give -2.
  const faltan = faltanEnLaLlave(texto);
  // The full difference means nothing has been typed beyond the prefix, so an empty field and a
  // lone "TRV-" show no hint.
  if (faltan === 0 || faltan === LARGO_DE_LLAVE) return null;
  const cuantas = contarCon(Math.abs(faltan), 'letra o número', 'letras o números');
  // Verb and noun must agree in number: 1 gives "falta", 20 gives "faltan", -1 gives "sobra" and
  // -2 gives "sobran".
  const verbo = `${faltan > 0 ? 'falta' : 'sobra'}${Math.abs(faltan) === 1 ? '' : 'n'}`;
  return `A la llave le ${verbo} ${cuantas}.`;
}

export interface PropiedadesDePasoLlave {
  /** Falla con un mensaje para quien escribió la llave. */
  alUsarLlave: (llave: string) => Promise<{ nombre?: string }>;
}

export function PasoLlaveDeTienda({ alUsarLlave }: PropiedadesDePasoLlave) {
  const [llave, setLlave] = useState('');
  const [entrando, setEntrando] = useState(false);
  // Null until a key is accepted. Any string, once set, makes the input read-only and keeps the
  // form from being submitted again.
  const [tienda, setTienda] = useState<string | null>(null);
  const [error, setError] = useState('');
  // Al entrar deja de serlo, y esto sigue en pantalla un momento.
  const [sinIdentidad] = useState(useSinIdentidad());
  // The hook still runs on each render, as hooks must, but useState keeps only the first result,
  // so the practice notice doesn't change if the shop does.
  const [practico] = useState(useEntorno().sePierdeAlgo);
  const pista = pistaDeLlave(llave);
  const lista = faltanEnLaLlave(llave) === 0 && !entrando && tienda === null;

  const entrar = async (evento: FormEvent) => {
    evento.preventDefault();
    // Also stops a submit that arrives while an attempt is running or after one has succeeded.
    if (!lista) return;
    setEntrando(true);
    setError('');
    try {
      // The key goes out exactly as typed; the cleaning above serves only to count it.
      const { nombre } = await alUsarLlave(llave);
      // An empty name also falls back to the generic text, since the note below needs something to
      // show.
      setTienda(nombre || 'tu tienda');
    } catch (fallo) {
      setError((fallo as Error).message || 'No pudimos entrar con esa llave. Revísala e inténtalo otra vez.');
    }
    // Reached after success and failure alike. After success the shop is already set, so the form
    // doesn't open again.
    setEntrando(false);
  };

  return (
    <form className="portada-cuerpo" onSubmit={entrar}>
      {sinIdentidad ? <YaEraDeTuTienda /> : <OtraComputadora />}
      {practico && (
        <p className="inicio-llave">
          Lo que apuntaste en la tienda de prueba era para practicar: no pasa a la tuya.
        </p>
      )}
      <input
        className="input inicio-campo"
        aria-label="Llave de la tienda"
        placeholder="TRV-XXXX-XXXX-XXXX-XXXX-XXXX-XXXX"
        spellCheck={false}
        autoComplete="off"
        // biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer aquí
        autoFocus
        // Apagado perdería el foco, y la llave se corrige sin soltar el teclado.
        readOnly={entrando || tienda !== null}
        value={llave}
        onChange={({ target }) => {
          // The old error spoke of the previous text; clearing it lets the character hint return.
          setLlave(target.value);
          setError('');
        }}
      />
      {error ? (
        <LineaDeError texto={error} tono="mal" />
      ) : (
        <p className="inicio-pista" role="status">
          {pista}
        </p>
      )}
      <Boton
        type="submit"
        tipo="principal"
        tamano="entrada"
        disabled={!lista && !entrando}
        ocupado={entrando}
      >
        {entrando ? 'Entrando…' : 'Entrar'}
      </Boton>
      {tienda !== null ? (
        <p role="status" className="portada-nota">
          Entrando a {tienda}…
        </p>
      ) : sinIdentidad ? null : (
        <>
          <Boton tipo="discreto" disabled={entrando} onClick={verTiendaDePrueba}>
            Todavía no tengo llave: ver la tienda de prueba
          </Boton>
          <p className="portada-nota">
            ¿Tu tienda es nueva? Pide tu llave a <span data-copiable="">{CORREO_SOPORTE}</span>.
          </p>
        </>
      )}
    </form>
  );
}

const OtraComputadora = () => (
  <p className="inicio-llave">
    ¿Ya usas Tarvi en otra computadora? Escribe la <strong>llave de tu tienda</strong> para abrir aquí tu
    mismo punto de venta. La encuentras en <strong>Más sucursales</strong>, en la computadora donde ya está
    abierto.
  </p>
);

/**
 * The saved name is read only if this computer remembers a shop; without one, or with an empty
 * name, the text says "tu tienda".
 */
const YaEraDeTuTienda = () => (
  <p className="inicio-llave">
    Esta computadora ya no puede demostrar que es de{' '}
    <strong>{(tiendaGuardada() && cargarConfig().identidad.negocio) || 'tu tienda'}</strong>. Con internet,
    escribe la <strong>llave de tu tienda</strong> para seguir: lo que llegó a la nube está completo. La
    encuentras donde la apuntaste o en <strong>Más sucursales</strong>, en otra computadora.
  </p>
);
