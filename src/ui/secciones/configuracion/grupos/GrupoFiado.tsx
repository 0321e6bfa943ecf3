/*
 * Draws the settings of the credit book and explains each with figures worked out from the draft.
 * The fields show the draft as typed, while the explanations use it as numbers, with the saved
 * value as fallback. CuentasPorRevisar runs one risk rule over the open accounts twice, with the
 * draft rules and with the saved ones, so the difference it reports comes from the settings alone.
 */
import { aCentavos, aPesos } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { ConfigTienda } from '../../../../base/tipos/config.ts';
import { riesgoDeCliente } from '../../../../reglas/clientes/riesgo.ts';
import { numeroO } from '../../../../reglas/configuracion/borrador.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { CampoCifra, CampoMonto } from '../CampoCifra.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

/**
 * Just the two settings the risk rule is given here, so draft numbers can be passed without
 * building a whole fiado section.
 */
type Reglas = Pick<ConfigTienda['fiado'], 'diasTolerancia' | 'alertaLimite'>;

/** Hasta dónde se fía y cuándo una cuenta preocupa. */
export function GrupoFiado({ b: { fiado }, set, guardado }: PropiedadesDeApartado) {
  const cuantos = useStore((t) => t.clientes.length);
  // With 5 clients this reads "los 5 que ya están"; with 0 or 1 the number is dropped and it reads
  // "los que ya están".
  const losQueEstan = `los ${cuantos > 1 ? `${cuantos} ` : ''}que ya están`;
  // The fallback is the saved value of the same field, so an explanation keeps a usable number
  // while its field is half typed.
  const leer = (campo: keyof ConfigTienda['fiado']) => numeroO(fiado[campo], guardado.fiado[campo]);
  const limite = leer('limiteDefault');
  // The amount in the help is worked out in centavos and rounded to a whole one: a limit of $99.99
  // at 85% is 9999 × 85 / 100 = 8499.15, which becomes 8499 and shows as $84.99.
  const alertaLimite = leer('alertaLimite');
  return (
    <GrupoDeAjustes
      titulo="La libreta de fiado"
      ayuda={
        <>
          Aquí se decide cuándo una cuenta te tiene que preocupar y hasta dónde se fía. Lo que cambies manda{' '}
          <strong>para los clientes nuevos y para el cálculo de hoy en adelante</strong>: a {losQueEstan} en
          la libreta no les cambia el límite que tienen puesto, y ningún fiado viejo se recalcula.
        </>
      }
    >
      <FilaDeAjuste
        titulo="Límite para un cliente nuevo"
        sub="Con cuánto nace quien entra a la libreta"
        ayuda={`Es el tope de fiado con el que se da de alta un cliente. A ${losQueEstan} no les cambia el suyo — cada uno conserva el que tenga, y se ajusta desde su ficha en Fiado.`}
      >
        <CampoMonto
          etiqueta="Límite para un cliente nuevo"
          value={fiado.limiteDefault}
          onChange={(texto) => set('fiado', 'limiteDefault', texto)}
          min={0}
          max={100_000}
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Días sin abonar para marcar en rojo"
        sub="Se cuentan desde el último abono, no desde que se le fió"
        ayuda={
          <>
            Pasados estos días sin recibir un abono, la cuenta se marca para revisar: en la libreta y en el
            punto rojo del menú.
            <CuentasPorRevisar
              nuevas={{ diasTolerancia: leer('diasTolerancia'), alertaLimite }}
              guardadas={guardado.fiado}
            />
          </>
        }
      >
        <CampoCifra
          etiqueta="Días sin abonar para marcar en rojo"
          value={fiado.diasTolerancia}
          onChange={(texto) => set('fiado', 'diasTolerancia', texto)}
          min={1}
          max={365}
          sufijo="días"
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Avisar al llegar a este % de su límite"
        sub="Cuándo una cuenta empieza a acercarse a su tope"
        ayuda={
          <>
            Con {alertaLimite}%, a un cliente de {formatearPesos(limite)} de límite se le empieza a marcar
            desde{' '}
            <strong>{formatearPesos(aPesos(Math.round((aCentavos(limite) * alertaLimite) / 100)))}</strong>.
            Es un aviso, no un freno. Pasado el límite, la caja avisa y te deja fiarle igual.
          </>
        }
      >
        <CampoCifra
          etiqueta="Avisar al llegar a este % de su límite"
          value={fiado.alertaLimite}
          onChange={(texto) => set('fiado', 'alertaLimite', texto)}
          min={10}
          max={100}
          sufijo="%"
        />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}

/** Cuántas cuentas se marcarían hoy con esas reglas, contra las que se marcan ya. */
function CuentasPorRevisar({ nuevas, guardadas }: { nuevas: Reglas; guardadas: Reglas }) {
  const clientes = useStore((t) => t.clientes);
  // One date serves both sets of rules, so the two counts judge the accounts at the same moment.
  const fecha = useAhora();
  // Accounts with nothing owed are left out of the counts and also of the total the sentence
  // quotes.
  const abiertas = clientes.filter(({ deuda }) => deuda > 0);
  // Takes the rules as a parameter so that draft and saved settings go through the same filter.
  // Each call walks the open accounts again.
  const contar = (reglas: Reglas, nivel: 'alto' | 'medio') =>
    abiertas.filter((cliente) => riesgoDeCliente(cliente, reglas, fecha).nivel === nivel).length;
  const alto = contar(nuevas, 'alto');
  const medio = contar(nuevas, 'medio');
  // Only alto is compared with the saved rules. Going from 3 to 5 gives the warning tone and the
  // extra sentence; from 5 to 3 gives the sentence without the tone; an equal count gives neither.
  const ahora = contar(guardadas, 'alto');
  return (
    <NotaDeEfecto tono={alto > ahora ? 'warn' : undefined}>
      Con estos números, hoy <strong>{alto}</strong> de tus {abiertas.length} cuentas abiertas se marcarían
      para revisar{medio > 0 && ` y ${medio} quedarían en aviso`}.
      {alto !== ahora && ` Ahora mismo son ${ahora}: es el mismo número que verás en el punto rojo del menú.`}
    </NotaDeEfecto>
  );
}
